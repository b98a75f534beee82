#include "widgets/sliders/CScrollBar.h"

CScrollBar::CScrollBar(QWidget* parent) : QScrollBar(Qt::Vertical, parent)
{
    setAttribute(Qt::WA_OpaquePaintEvent, false); // the pictures may be translucent
    setStyle(&m_style);
}

void CScrollBar::setImage(QPixmap& image, const QPixmap& newImage)
{
    image = newImage;
    update();
}
