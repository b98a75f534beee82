#include "about_addon/about.h"

#include "ui_about.h"

about::about(IClientServices* services) : ModalWindow(services, Effects()), m_form(std::make_unique<Ui::about>())
{
    m_form->setupUi(this);
    m_form->labelVersion->setText("CORDA-UNIT KV Editor Ver.1.3.0");
    m_form->labelCopyright->setText("Made by the contributors of the CORDA-UNIT KV Editor.");
    m_form->labelPlugInInfo->setText("Made with Qt and the typeface Roboto.");
    connect(m_form->closeButton, &QAbstractButton::clicked, this, &QWidget::close);
}

about::~about() = default;
