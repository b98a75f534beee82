#pragma once

#include "form.h"

struct SampleValue {
    double minimum = 0, maximum = 127, value = 64;
    QString text;

    double position() const { return (value - minimum) / (maximum - minimum); }
};

// Values to show on the contact sheets; controls without one get a number that differs from the next.
class SampleValues {
public:
    explicit SampleValues(const QString& file);

    SampleValue of(const Widget& w, const QString& address = "namedAddress") const;

private:
    QHash<QString, SampleValue> m_values;
};
