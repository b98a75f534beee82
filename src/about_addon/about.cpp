#include "about_addon/about.h"

#include "ui_about.h"

about::about(IClientServices* services) : ModalWindow(services, Effects()), m_form(std::make_unique<Ui::about>())
{
    m_form->setupUi(this);
    connect(m_form->closeButton, &QAbstractButton::clicked, this, &QWidget::close);
}

about::~about() = default;
