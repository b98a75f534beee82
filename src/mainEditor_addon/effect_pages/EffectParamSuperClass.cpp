#include "mainEditor_addon/effect_pages/EffectParamSuperClass.h"

#include "mainEditor_addon/shell/effect_types.h"
#include "memapi/editor_interface.h"
#include "utilities/fonts.h"
#include "utilities/picture.h"

#include "ui_EffectParamSuperClass.h"

namespace {

constexpr int parameterCount = 16;

} // namespace

EffectParamSuperClass::EffectParamSuperClass(QWidget* parent, const QString& block)
    : CBgFrame(parent), m_ui(std::make_unique<Ui::EffectParamSuperClass>())
{
    m_ui->setupUi(this);
    NS_Utilities::adjustFont(this);
    connect(m_ui->effectCategory, &CLabelDisplay::clicked, m_ui->effectType,
            [this] { m_ui->effectType->openConfirm(); });
    bindParameterBlock(block);
}

EffectParamSuperClass::~EffectParamSuperClass() = default;

// Another type brings its first preset along, and another preset all parameters; undo takes them back together.
void EffectParamSuperClass::bindParameterBlock(const QString& block)
{
    QStringList addresses;
    for (int number = 1; number <= parameterCount; ++number) {
        const QString address = QStringLiteral("%1/kParameter%2").arg(block).arg(number);
        findChild<CPopupDial*>(QStringLiteral("effectDialParam%1").arg(number))->setNamedAddress(address);
        findChild<CTextSlider*>(QStringLiteral("effectTextParam%1").arg(number))->setNamedAddress(address);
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
    m_memory->assignEditContext(this, -1, -1, -1);
    fillEffectTypeLabels(m_ui->effectType, memory, 0);
}
