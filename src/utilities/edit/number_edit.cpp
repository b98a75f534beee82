#include "utilities/edit/number_edit.h"

#include <algorithm>

using namespace NS_Utilities;

namespace {

bool hasThousands(const QString& number)
{
    return number.endsWith('k', Qt::CaseInsensitive);
}

double numberIn(const QString& text)
{
    return hasThousands(text) ? text.chopped(1).toDouble() * 1000 : text.toDouble();
}

} // namespace

CNumEdit::CNumEdit(QWidget* widget, const char* name) : CValueEdit(widget, name), validator(-999999.9, 999999.9, 6)
{
    validator.setLocale(QLocale::c()); // Numbers are written with a point.
}

void CNumEdit::doEdit(const QString& text, const char* format)
{
    auto unit = std::find_if(text.begin(), text.end(), [](QChar c) { return c.isLetter(); });
    if (unit != text.begin() && unit[-1].isDigit() && hasThousands(text.left(unit - text.begin() + 1)))
        ++unit;
    QString number = text.left(unit - text.begin());
    if (!number.contains(QChar(0x20AC)))
        number = QString::asprintf(format, numberIn(number)).trimmed();
    qsizetype length = 6;
    for (const QString& other : std::as_const(validator.texts))
        length = std::max(length, other.size());
    openBox(number, static_cast<int>(length), &validator);
}

// Turns a comma into a point, since the number pads of many keyboards write a comma.
QValidator::State CNumEdit::Validator::validate(QString& input, int& position) const
{
    input.replace(',', '.');
    QString number = hasThousands(input) ? input.chopped(1) : input;
    State state = QDoubleValidator::validate(number, position);
    if (state == Intermediate && number != input)
        state = Invalid;
    for (const QString& text : texts) {
        if (state == Acceptable)
            break;
        if (!text.startsWith(input, Qt::CaseInsensitive))
            continue;
        input = text.left(input.size());
        state = input == text ? Acceptable : Intermediate;
    }
    return state;
}

void CNumEdit::propose(const QString& text)
{
    if (validator.texts.contains(text))
        emit textProposed(text);
    else
        emit numberProposed(numberIn(text));
}
