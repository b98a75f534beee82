#include "sync_addon/Setup.h"

#include "ui_setup.h"

Setup::Setup(IClientServices* services) : ModalWindow(services), m_form(std::make_unique<Ui::setup>())
{
    m_form->setupUi(this);
    connect(m_form->btnClose, &QAbstractButton::clicked, this, &QWidget::close);
}

Setup::~Setup() = default;
