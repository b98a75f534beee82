#include "sync_addon/InitMixing.h"

#include "ui_initMixing.h"

InitMixing::InitMixing(IClientServices* services, KeptSelection<MixingSelection> kept)
    : ModalWindow(services), m_form(std::make_unique<Ui::initMixing>()), m_kept(std::move(kept))
{
    m_form->setupUi(this);
    connect(m_form->closeButton, &QAbstractButton::clicked, this, &QWidget::close);
}

InitMixing::~InitMixing() = default;
