#include "sync_addon/SyncDialog.h"

#include "ui_syncDialog.h"

SyncDialog::SyncDialog(IClientServices* services) : ModalWindow(services), m_form(std::make_unique<Ui::syncDialog>())
{
    m_form->setupUi(this);
    connect(m_form->btnClose, &QAbstractButton::clicked, this, &QWidget::close);
}

SyncDialog::~SyncDialog() = default;
