#pragma once

#include <QList>
#include <QObject>
#include <QStringList>

#include "com/api.h"

class CLayerHandler;
class QMenu;
class QPoint;
class QWidget;

// A window with numbered layers that the user can show or hide.
class KV_API layerBase {
public:
    QString name;

    virtual const char* layerName(int& index) = 0; // Null: there is no such layer.
    virtual bool isLayerFolded(int index) = 0;
    virtual void setLayerFolded(int index, bool folded) = 0;
    virtual void setLayerMask(unsigned int mask) = 0; // Bit n: layer n is shown.
    virtual unsigned int layerMask() = 0;
    virtual CLayerHandler* layerHandler() = 0;

protected:
    virtual ~layerBase() = default;
};

// The menu of a layered window, which is its parent. Install it as event filter to open the menu at a right click.
class KV_API CLayerHandler : public QObject {
    Q_OBJECT

public:
    explicit CLayerHandler(QObject* parent);

    // False: there are no layers.
    bool populateLayerMenu(QMenu* menu, layerBase* layer);
    bool executeLayerMenu(layerBase* layer, const QPoint& position);

    // Shows and hides the layers as they were at setDefault().
    void applyDefaultLayering(layerBase* layer);

    bool eventFilter(QObject* object, QEvent* event) override;

protected:
    layerBase* findLayer(QObject* object);
    layerBase* getCurrentLayerBase();
    unsigned int getBitMask(layerBase* layer);
    void setBitMask(layerBase* layer, unsigned int mask);

private slots:
    void changeLayer(int index);
    void showAll();
    void foldAll();
    void setDefault();
};

// The layers that a window collects while it builds itself.
class KV_API CLayerData {
public:
    void appendUILayer(QWidget* layer, bool collapsible, const char* name);

    const QList<QWidget*>& getLayers() const { return layers; }
    const QStringList& getLayerNames() const { return names; }
    unsigned int getCollapsibleMask() const { return collapsibleMask; }

private:
    QList<QWidget*> layers;
    QStringList names;
    unsigned int collapsibleMask = 0;
};
