/*
 * Checks and reads typed numbers after removing all blanks, so that "1 000" gives 1000. isValid()
 * checks just the characters, while parse() reads the number at the front and then applies the
 * letter at the end.
 */
#include "effect_framework/controls/text_analyzer.h"

#include <QRegularExpression>

static QString withoutBlanks(QString text)
{
    return text.removeIf([](QChar character) { return character.isSpace(); });
}

bool JTextAnalyzerReal::isValid(const QString& text) const
{
    static const QRegularExpression number(QStringLiteral("^[-+.0-9]+[nmkM]?$"));
    return number.match(withoutBlanks(text)).hasMatch();
}

float JTextAnalyzerReal::parse(const QString& text) const
{
    static const QRegularExpression number(QStringLiteral("^[-+]?[0-9]*[.]?[0-9]*"));
    const QString typed = withoutBlanks(text);
    const double value = number.match(typed).captured().toDouble();
    const auto times = [&](double factor) { return static_cast<float>(value * factor); };
    // Case matters: "2M" is 2000000, but "2m" is 0.002.
    if (typed.endsWith('M'))
        return times(1e6);
    if (typed.endsWith('k'))
        return times(1e3);
    if (typed.endsWith('m'))
        return times(1e-3);
    return times(typed.endsWith('n') ? 1e-6 : 1);
}
