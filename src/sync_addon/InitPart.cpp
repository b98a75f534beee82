#include "sync_addon/InitPart.h"

#include "ui_initPart.h"

InitPart::InitPart(IClientServices* services, KeptSelection<PartSelection> kept)
    : ModalWindow(services), m_form(std::make_unique<Ui::initPart>()), m_kept(std::move(kept))
{
    m_form->setupUi(this);
    connect(m_form->closeButton, &QAbstractButton::clicked, this, &QWidget::close);
}

InitPart::~InitPart() = default;
