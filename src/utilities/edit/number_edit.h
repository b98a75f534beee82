#pragma once

#include <QDoubleValidator>

#include "utilities/edit/value_edit.h"

namespace NS_Utilities {

class KV_API CNumEdit : public CValueEdit {
    Q_OBJECT

public:
    CNumEdit(QWidget* widget, const char* name);

    // Starts with the number in a text such as "12.5 ms", written in a printf format for a double.
    void doEdit(const QString& text, const char* format);

signals:
    void numberProposed(double number);

private:
    void propose(const QString& text) override { emit numberProposed(text.toDouble()); }

    QDoubleValidator validator;
};

} // namespace NS_Utilities
