#include "utilities/menus/layer_menus.h"

#include <QContextMenuEvent>
#include <QMenu>
#include <QSettings>

namespace {

struct LayerSettings : QSettings {
    LayerSettings() : QSettings(UserScope, QStringLiteral("drevan.com"), QStringLiteral("Pellam Editor Component")) {}
};

QString defaultKey(const layerBase& layer)
{
    return layer.name + "/Preferences/LayerDefault";
}

} // namespace

CLayerHandler::CLayerHandler(QObject* parent) : QObject(parent) {}

bool CLayerHandler::populateLayerMenu(QMenu* menu, layerBase* layer)
{
    if (!menu || !layer)
        return false;
    menu->clear();
    QAction* show = menu->addAction(tr("Show All"), this, SLOT(showAll()));
    QAction* fold = menu->addAction(tr("Fold All"), this, SLOT(foldAll()));
    menu->addSeparator();

    int index = 0;
    while (const char* name = layer->layerName(index)) {
        QAction* entry = menu->addAction(tr("Show %1").arg(QString::fromUtf8(name)).replace('_', '-'));
        entry->setCheckable(true);
        entry->setChecked(!layer->isLayerFolded(index));
        connect(entry, &QAction::triggered, this, [this, index] { changeLayer(index); });
        ++index;
    }
    show->setEnabled(index > 0);
    fold->setEnabled(index > 0);
    return index > 0;
}

bool CLayerHandler::executeLayerMenu(layerBase* layer, const QPoint& position)
{
    auto* widget = dynamic_cast<QWidget*>(layer);
    if (!widget)
        return false;
    QMenu menu(widget);
    if (!populateLayerMenu(&menu, layer))
        return false;
    menu.exec(position);
    return true;
}

void CLayerHandler::applyDefaultLayering(layerBase* layer)
{
    if (!layer)
        return;
    const QVariant mask = LayerSettings().value(defaultKey(*layer));
    if (mask.isValid())
        setBitMask(layer, mask.toUInt());
}

bool CLayerHandler::eventFilter(QObject* object, QEvent* event)
{
    if (event->type() != QEvent::ContextMenu || !object->isWidgetType())
        return false;
    layerBase* layer = findLayer(object);
    if (!layer)
        return false;
    executeLayerMenu(layer, static_cast<QContextMenuEvent*>(event)->globalPos());
    return true;
}

layerBase* CLayerHandler::findLayer(QObject* object)
{
    for (; object; object = object->parent())
        if (auto* layer = dynamic_cast<layerBase*>(object))
            return layer;
    return nullptr;
}

layerBase* CLayerHandler::getCurrentLayerBase()
{
    return dynamic_cast<layerBase*>(parent());
}

unsigned int CLayerHandler::getBitMask(layerBase* layer)
{
    return layer ? layer->layerMask() : 0;
}

void CLayerHandler::setBitMask(layerBase* layer, unsigned int mask)
{
    if (layer)
        layer->setLayerMask(mask);
}

void CLayerHandler::changeLayer(int index)
{
    if (layerBase* layer = getCurrentLayerBase())
        layer->setLayerFolded(index, !layer->isLayerFolded(index));
}

void CLayerHandler::showAll()
{
    setBitMask(getCurrentLayerBase(), 0xFFFFFFFF);
}

void CLayerHandler::foldAll()
{
    setBitMask(getCurrentLayerBase(), 0);
}

void CLayerHandler::setDefault()
{
    if (layerBase* layer = getCurrentLayerBase())
        LayerSettings().setValue(defaultKey(*layer), getBitMask(layer));
}

void CLayerData::appendUILayer(QWidget* layer, bool collapsible, const char* name)
{
    if (!layer)
        return;
    if (collapsible)
        collapsibleMask |= 1u << layers.size();
    layers.append(layer);
    names.append(name ? QString::fromUtf8(name) : layer->objectName());
}
