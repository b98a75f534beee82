#include "sync_addon/Utility.h"

#include <cmath>

#include "console/name_map/editor_state.h"
#include "memapi/editor_interface.h"
#include "memapi/notifiers.h"
#include "utilities/edit/line_edit.h"

#include "ui_utility.h"

Utility::Utility(IClientServices* services) : ModalWindow(services), m_form(std::make_unique<Ui::utility>())
{
    m_form->setupUi(this);
    connect(m_form->btnClose, &QAbstractButton::clicked, this, &QWidget::close);
    connect(m_form->btnStore, &QAbstractButton::clicked, this, &Utility::accept);
    connect(m_form->tune, &QAbstractSlider::valueChanged, this, &Utility::updateTune);
    updateTune();
}

Utility::~Utility() = default;

void Utility::attach()
{
    CSimpleNotifier::Create(*memory(), this, "00kEditorState/kOnline", 0, SLOT(onlineChanged(int)));
}

void Utility::updateTune()
{
    constexpr double cents = 1 / 1200.0; // of an octave
    const double tune = (m_form->tune->value() - 1024) / 10.0;
    m_form->labelTuneFreq->setText(QString::asprintf("%.1fHz", 440 * std::exp2(tune * cents)));
}

void Utility::onlineChanged(int state)
{
    if (state != Online)
        close();
}

void Utility::accept()
{
    if (!memory())
        return;
    NS_Utilities::acceptTypedText();
    closeIfDone(memory()->storeGlobal(), tr("The device could not be told to store its settings."));
}
