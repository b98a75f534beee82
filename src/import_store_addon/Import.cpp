#include "import_store_addon/Import.h"

#include "ui_import.h"

Import::Import(IClientServices* services)
    : ModalWindow(services, EndsCompareAndLibraries | FollowsPart), m_form(std::make_unique<Ui::import>())
{
    m_form->setupUi(this);
    connect(m_form->btnClose, &QAbstractButton::clicked, this, &QWidget::close);
}

Import::~Import() = default;
