#include "sync_addon/Utility.h"

#include "ui_utility.h"

Utility::Utility(IClientServices* services) : ModalWindow(services), m_form(std::make_unique<Ui::utility>())
{
    m_form->setupUi(this);
    connect(m_form->btnClose, &QAbstractButton::clicked, this, &QWidget::close);
}

Utility::~Utility() = default;
