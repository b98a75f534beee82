/*
 * Places and colours a small dot for the chosen band, or hides it when the number is outside the
 * list.
 */
#include "mainEditor_addon/page_base/band_marker.h"

BandMarker::BandMarker(QWidget* page, QList<Band> bands) : CExpress(page), m_bands(std::move(bands))
{
    resize(5, 5);
    hide();
}

void BandMarker::showBand(int band)
{
    const bool exists = band >= 0 && band < m_bands.size();
    if (exists) {
        setBackgroundColor(m_bands[band].color);
        move(m_bands[band].place);
    }
    setVisible(exists);
}
