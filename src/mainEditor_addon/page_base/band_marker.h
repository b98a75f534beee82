#pragma once

#include "widgets/foundation/CExpress.h"

// A dot that marks the knobs of the equaliser's band under the pointer, in the colour of the band's handle.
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
