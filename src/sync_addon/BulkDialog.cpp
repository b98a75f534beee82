#include "sync_addon/BulkDialog.h"

#include "ui_bulkDialog.h"

BulkDialog::BulkDialog(IClientServices* services, KeptSelection<BulkSelection> kept)
    : ModalWindow(services), m_form(std::make_unique<Ui::bulkDialog>()), m_kept(std::move(kept))
{
    m_form->setupUi(this);
    connect(m_form->btnClose, &QAbstractButton::clicked, this, &QWidget::close);
}

BulkDialog::~BulkDialog() = default;
