#pragma once

#include <optional>

#include "widgets/equalizer/CEqCurve.h"

// The equaliser of an element. Its type decides between two shelves, one peak and a plain boost. The named
// addresses are the Q, then frequency and gain for each band.
class KV_API C2BandEqCurve : public CEqCurve {
    Q_OBJECT

public:
    explicit C2BandEqCurve(QWidget* parent = nullptr, const char* name = nullptr);

    int getTypeParameter() const { return m_typeParameter; }

    // While in use, these limits replace those of the first band's frequency parameter.
    void setCustomMinMax(bool use, int minimum, int maximum);
    bool isUseCustomMinMax() const { return m_customRange.has_value(); }

    void setType(int type); // Shows this type until the parameter changes.

public slots:
    void setTypeParameter(int type);

protected:
    QList<Band> bandsOf(const QList<CSimpleNotifier*>& parameters) const override;
    EqShape shapeOf(int band) const override;
    Range frequencyRange(int band) const override;
    void drawResponse(QPainter& painter) const override;

private:
    enum Type { Shelves, Peak, Boost6, Boost12, Boost18, Thru };

    int m_typeParameter = Shelves;
    int m_type = Shelves; // the type that is shown
    std::optional<Range> m_customRange;
};
