/*
 * Runs the panel of a part's two insertion effects. A click on a category label opens the type
 * list of the same effect, and a new connection type goes out as connectTypeChanged. The page
 * reaches the selector buttons through references.
 */
#include "mainEditor_addon/effect_pages/EffectPartInsertion.h"

#include "mainEditor_addon/foundation/effect_types.h"

#include "ui_EffectPartInsertion.h"

EffectPartInsertion::EffectPartInsertion(QWidget* parent)
    : CBgFrame(parent), m_ui(std::make_unique<Ui::EffectPartInsertion>())
{
    m_ui->setupUi(this);
    connect(m_ui->insertionEffectACategory, &CLabelDisplay::clicked, this,
            [this] { m_ui->insertionEffectAType->openConfirm(); });
    connect(m_ui->insertionEffectBCategory, &CLabelDisplay::clicked, this,
            [this] { m_ui->insertionEffectBType->openConfirm(); });
    connect(m_ui->insertionEffectConnectType, &QAbstractSlider::valueChanged, this,
            &EffectPartInsertion::connectTypeChanged);
}

EffectPartInsertion::~EffectPartInsertion() = default;

COnOffButton& EffectPartInsertion::selectorA() const
{
    return *m_ui->selectInsertionEffectA;
}

COnOffButton& EffectPartInsertion::selectorB() const
{
    return *m_ui->selectInsertionEffectB;
}

void EffectPartInsertion::fillTypeLabels(IMemAPI* memory, int part)
{
    fillEffectTypeLabels(m_ui->insertionEffectAType, memory, part);
    fillEffectTypeLabels(m_ui->insertionEffectBType, memory, part);
}

// A button that has been moved to the page is no longer a child of this frame and would not follow
// it, so both are set by hand. In Qt, show() and hide() also come through here, as setVisible is
// virtual.
void EffectPartInsertion::setVisible(bool visible)
{
    m_ui->selectInsertionEffectA->setVisible(visible);
    m_ui->selectInsertionEffectB->setVisible(visible);
    CBgFrame::setVisible(visible);
}
