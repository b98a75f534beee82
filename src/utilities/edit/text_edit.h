#pragma once

#include <QRegularExpressionValidator>

#include "utilities/edit/value_edit.h"

namespace NS_Utilities {

class KV_API CStrEdit : public CValueEdit {
    Q_OBJECT

public:
    CStrEdit(QWidget* widget, const char* name);

    // Accepts texts that the whole pattern matches. An empty pattern accepts all.
    void doEdit(const QString& text, const QRegularExpression& pattern);

signals:
    void stringProposed(QString text);

private:
    void propose(const QString& text) override { emit stringProposed(text); }

    QRegularExpressionValidator validator;
};

} // namespace NS_Utilities
