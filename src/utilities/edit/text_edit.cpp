#include "utilities/edit/text_edit.h"

using namespace NS_Utilities;

CStrEdit::CStrEdit(QWidget* widget, const char* name) : CValueEdit(widget, name) {}

void CStrEdit::doEdit(const QString& text, const QRegularExpression& pattern)
{
    validator.setRegularExpression(pattern);
    openBox(text, 5, &validator);
}
