#include "utilities/edit/number_edit.h"

#include <algorithm>

using namespace NS_Utilities;

CNumEdit::CNumEdit(QWidget* widget, const char* name) : CValueEdit(widget, name), validator(-999999.9, 999999.9, 6)
{
    validator.setLocale(QLocale::c()); // as the numbers are written
}

void CNumEdit::doEdit(const QString& text, const char* format)
{
    const auto unit = std::find_if(text.begin(), text.end(), [](QChar c) { return c.isLetter(); });
    QString number = text.left(unit - text.begin());
    if (!number.contains(QChar(0x20AC)))
        number = QString::asprintf(format, number.toDouble()).trimmed();
    openBox(number, 6, &validator);
}
