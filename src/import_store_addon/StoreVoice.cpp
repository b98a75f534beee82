#include "import_store_addon/StoreVoice.h"

#include "ui_storeSuperClass.h"

StoreVoice::StoreVoice(IClientServices* services)
    : ModalWindow(services, EndsCompareAndLibraries | FollowsPart), m_form(std::make_unique<Ui::storeSuperClass>())
{
    m_form->setupUi(this);
    connect(m_form->btnClose, &QAbstractButton::clicked, this, &QWidget::close);
}

StoreVoice::~StoreVoice() = default;
