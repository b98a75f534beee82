#pragma once

#include <QDoubleValidator>
#include <QStringList>

#include "utilities/edit/value_edit.h"

namespace NS_Utilities {

class KV_API CNumEdit : public CValueEdit {
    Q_OBJECT

public:
    CNumEdit(QWidget* widget, const char* name);

    // Starts with the number in a text such as "12.5 ms", written in a printf format for a double. "2.5k" is 2500.
    void doEdit(const QString& text, const char* format);
    // Sets texts that can also be typed, in small letters or capitals.
    void setTexts(const QStringList& texts) { validator.texts = texts; }

signals:
    void numberProposed(double number);
    void textProposed(const QString& text); // One of the texts from setTexts().

private:
    class Validator : public QDoubleValidator {
    public:
        using QDoubleValidator::QDoubleValidator;
        State validate(QString& input, int& position) const override;

        QStringList texts;
    };

    void propose(const QString& text) override;

    Validator validator;
};

} // namespace NS_Utilities
