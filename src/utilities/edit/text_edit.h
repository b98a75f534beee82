#pragma once

#include <QRegularExpressionValidator>

#include "utilities/edit/value_edit.h"

namespace NS_Utilities {

class KV_API CStrEdit : public CValueEdit {
    Q_OBJECT

public:
    CStrEdit(QWidget* widget, const char* name);

    // Accepts what the whole pattern matches; an empty one accepts everything.
    void doEdit(const QString& text, const QRegularExpression& pattern);

signals:
    void stringProposed(QString text);

private:
    void propose(const QString& text) override { emit stringProposed(text); }

    QRegularExpressionValidator validator;
};

} // namespace NS_Utilities
