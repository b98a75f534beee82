#pragma once

#include "widgets/foundation/CExpress.h"

// A dot above the knobs of the equaliser's band that is in question, in the colour of its handle.
class KV_API BandMarker : public CExpress {
    Q_OBJECT

public:
    struct Band {
        QPoint place;
        QColor color;
    };

    BandMarker(QWidget* page, QList<Band> bands);

    void showBand(int band); // hides it when there is no such band

private:
    const QList<Band> m_bands;
};
