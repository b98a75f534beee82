#include "mainEditor_addon/effect_pages/EffectParamSuperClass.h"

#include <algorithm>

#include <QApplication>

#include "include/client_services.h"
#include "mainEditor_addon/foundation/effect_types.h"
#include "mainEditor_addon/page_base/show_if.h"
#include "memapi/editor_interface.h"
#include "utilities/fonts.h"
#include "utilities/picture.h"

#include "ui_EffectParamSuperClass.h"

namespace {

constexpr int valuesArrive = 10;     // milliseconds from a new type to what comes with it
constexpr int typeStayedAway = 1000; // milliseconds after which an announced type is no longer waited for

} // namespace

EffectParamSuperClass::EffectParamSuperClass(QWidget* parent, const QString& block, const EffectEditors& editors)
    : CBgFrame(parent), m_ui(std::make_unique<Ui::EffectParamSuperClass>()), m_effectEditors(editors)
{
    m_ui->setupUi(this);
    NS_Utilities::adjustFont(this);
    m_refreshTimer.setSingleShot(true);
    connect(&m_refreshTimer, &QTimer::timeout, this, &EffectParamSuperClass::refreshEffectEditor);
    connect(m_ui->effectType, &QAbstractSlider::valueChanged, this, &EffectParamSuperClass::typeChangeRequest);
    // The new type can be the same as the old one; then only this signal comes.
    connect(m_ui->effectType, qOverload<const QString&>(&CVPopup::valueChanged), this, [this] {
        if (m_refreshTimer.isActive())
            typeChangeRequest();
    });
    connect(m_ui->effectCategory, &CLabelDisplay::clicked, m_ui->effectType,
            [this] { m_ui->effectType->openConfirm(); });
    bindParameterBlock(block);
}

EffectParamSuperClass::~EffectParamSuperClass()
{
    if (m_memory)
        m_memory->removeTypeChangeListener(static_cast<TMemProxy*>(m_ui->effectType));
}

// Another type brings its first preset along, and another preset all parameters; undo takes them back together.
void EffectParamSuperClass::bindParameterBlock(const QString& block)
{
    QStringList addresses;
    int number = 0;
    for (Parameter& parameter : m_parameters) {
        ++number;
        parameter = {findChild<CExpress*>(QStringLiteral("effectTitleParam%1").arg(number)),
                     findChild<CPopupDial*>(QStringLiteral("effectDialParam%1").arg(number)),
                     findChild<CTextSlider*>(QStringLiteral("effectTextParam%1").arg(number))};
        const QString address = QStringLiteral("%1/kParameter%2").arg(block).arg(number);
        parameter.dial->setNamedAddress(address);
        parameter.text->setNamedAddress(address);
        addresses.append(address);
    }
    m_ui->effectPreset->setNamedAddress(block + "/kTemplateNumber");
    m_ui->effectPreset->setUndoNamedAddressList(addresses.join(';'));
    addresses.prepend(m_ui->effectPreset->namedAddress());
    m_ui->effectType->setNamedAddress(block + "/kTypeIndex");
    m_ui->effectType->setUndoNamedAddressList(addresses.join(';'));
    addresses.prepend(m_ui->effectType->namedAddress());
    m_ui->effectCategory->setNamedAddress(block + "/kCategoryIndex");
    m_ui->effectCategory->setUndoNamedAddressList(addresses.join(';'));
}

void EffectParamSuperClass::showPictures(const char* panel, const char* dials)
{
    setBackgroundPixmap(picture(panel));
    m_ui->effectParamBackground->setBackgroundPixmap(picture(dials));
}

void EffectParamSuperClass::attachMemAPI(IMemAPI* memory)
{
    m_memory = dynamic_cast<ZebIMemAPI*>(memory);
    if (!m_memory)
        return;
    bindTo(-1, -1);
    fillEffectTypeLabels(m_ui->effectType, memory, 0);
    m_memory->addTypeChangeListener(static_cast<TMemProxy*>(m_ui->effectType), this, SLOT(typeChangeStart()));
}

void EffectParamSuperClass::bindTo(int part, int element)
{
    if (!m_memory)
        return;
    const int type = m_ui->effectType->value();
    m_memory->assignPartElementContext(this, part, element);
    if (m_ui->effectType->value() != type)
        refreshEffectEditor();
    else if (isVisible() && !m_addOnEditor)
        showDials(); // binding has shown all dials
}

// ---- Another type ----

// Stops painting until the parameters of the new type have come. Else the old ones would show the new type's values.
void EffectParamSuperClass::typeChangeStart()
{
    refreshLater(typeStayedAway);
}

void EffectParamSuperClass::typeChangeRequest()
{
    refreshLater(valuesArrive);
}

void EffectParamSuperClass::refreshLater(int milliseconds)
{
    m_refreshTimer.stop();
    if (!isVisible())
        return;
    m_ui->stackParamAddOn->setUpdatesEnabled(false);
    m_refreshTimer.start(milliseconds);
}

void EffectParamSuperClass::refreshEffectEditor()
{
    m_refreshTimer.stop();
    if (!m_memory || !isVisible())
        return;
    m_ui->stackParamAddOn->setUpdatesEnabled(false);
    QWidget* const editor = openAddOnEditor();
    if (editor != m_addOnEditor)
        closeAddOnEditor();
    m_addOnEditor = editor;
    if (m_addOnEditor)
        showAddOnEditor();
    else
        showDials();
    m_ui->stackParamAddOn->setUpdatesEnabled(true);
}

// ---- The front panel ----

// Null if the effect has no front panel, or if its add-on is missing.
QWidget* EffectParamSuperClass::openAddOnEditor() const
{
    const auto entry = std::ranges::find(m_effectEditors.entries, m_ui->effectType->value(), &EffectEditorEntry::type);
    IClientServices* const services = m_memory->MAPI_cs();
    if (entry == m_effectEditors.entries.end() || !services)
        return nullptr;
    QWidget* editor = nullptr;
    const HRESULT result = services->OpenEditor(&entry->classId, m_effectEditors.editorNumber, &editor, nullptr, false);
    if (result == S_OK)
        return editor;
    delete editor;
    return nullptr;
}

void EffectParamSuperClass::showAddOnEditor()
{
    m_ui->stackParamAddOn->setCurrentWidget(m_ui->effectAddOnBackground);
    const QSize room = m_ui->effectParamBackground->size() - m_addOnEditor->size();
    m_memory->MAPI_cs()->ReparentEditor(m_addOnEditor, m_ui->effectAddOnBackground,
                                        {room.width() / 2, room.height() / 2}, true);
    bindAddOnEditor(*m_addOnEditor);
}

void EffectParamSuperClass::bindAddOnEditor(QWidget& editor)
{
    m_memory->assignEditContext(&editor, -1, -1, -1);
}

void EffectParamSuperClass::closeAddOnEditor()
{
    // The focus must not go on to a control of another effect, which would select that effect.
    const QWidget* const focus = QApplication::focusWidget();
    if (m_addOnEditor && focus && (focus == m_addOnEditor || m_addOnEditor->isAncestorOf(focus)))
        setFocus();
    delete m_addOnEditor;
}

void EffectParamSuperClass::showEvent(QShowEvent* event)
{
    refreshEffectEditor();
    CBgFrame::showEvent(event);
}

void EffectParamSuperClass::hideEvent(QHideEvent* event)
{
    CBgFrame::hideEvent(event);
    closeAddOnEditor();
}

// ---- The dials ----

void EffectParamSuperClass::showDials()
{
    m_ui->stackParamAddOn->setCurrentWidget(m_ui->effectParamBackground);
    for (const auto& [title, dial, text] : m_parameters) {
        QString name;
        bool isUsed = false; // whether the effect has this parameter
        m_memory->MAPI_getParamName(dial->element, dial->parameter, dial->channel, name, isUsed);
        title->setText(isUsed ? name : QString());
        if (isUsed) {
            // The same number can mean something else with another effect.
            dial->process(nullptr, ProxyOperation::ValueChanged, 0);
            text->process(nullptr, ProxyOperation::ValueChanged, 0);
        }
        showIf(isUsed, {dial, text});
    }
}
