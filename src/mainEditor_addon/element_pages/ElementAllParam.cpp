#include "mainEditor_addon/element_pages/ElementAllParam.h"

#include "ui_ElementAllParam.h"

namespace {

// The form's controls belong to the element that is chosen; those of a row always belong to its own.
void bindToElement(const QObject& row, int element)
{
    const QString ofElement = QStringLiteral("FE%1").arg(element, 2, 10, QLatin1Char('0'));
    for (QObject* object : row.findChildren<QObject*>()) {
        auto* control = dynamic_cast<TMemProxy*>(object);
        if (control && control->namedAddress().startsWith("FC"))
            control->setNamedAddress(ofElement + control->namedAddress().sliced(2));
    }
}

} // namespace

ElementAllParam::ElementAllParam(QWidget* page, int element)
    : QFrame(page), m_ui(std::make_unique<Ui::ElementAllParam>())
{
    m_ui->setupUi(this);
    m_ui->openWaveLibraryElement->hide();
    bindToElement(*this, element);
}

ElementAllParam::~ElementAllParam() = default;

void ElementAllParam::showWaveLibraryMark(bool on)
{
    m_ui->openWaveLibraryElement->setVisible(on);
}
