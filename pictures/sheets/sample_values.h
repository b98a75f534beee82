#pragma once

#include "form.h"

struct SampleValue {
    double minimum = 0, maximum = 127, value = 64;
    QString text;

    double position() const { return (value - minimum) / (maximum - minimum); }
};

// The values on the contact sheets. A control without a value gets a number that differs from the next one.
class SampleValues {
public:
    explicit SampleValues(const QString& file);

    SampleValue of(const Widget& w, const QString& address = "namedAddress") const;

private:
    QHash<QString, SampleValue> m_values;
};
