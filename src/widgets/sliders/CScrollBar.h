#pragma once

#include <QScrollBar>

#include "widgets/sliders/CScrollBarStyle.h"

// The vertical scroll bar of the lists, drawn from pictures.
class KV_API CScrollBar : public QScrollBar {
    Q_OBJECT
    Q_PROPERTY(QPixmap scrollUpImage READ scrollUpImage WRITE setScrollUpImage)
    Q_PROPERTY(QPixmap scrollDownImage READ scrollDownImage WRITE setScrollDownImage)
    Q_PROPERTY(QPixmap handleUpperImage READ handleUpperImage WRITE setHandleUpperImage)
    Q_PROPERTY(QPixmap handleLowerImage READ handleLowerImage WRITE setHandleLowerImage)
    Q_PROPERTY(QPixmap handleCenterImage READ handleCenterImage WRITE setHandleCenterImage)
    Q_PROPERTY(QPixmap handleGapImage READ handleGapImage WRITE setHandleGapImage)

public:
    explicit CScrollBar(QWidget* parent = nullptr);

    QPixmap scrollUpImage() const { return m_style.images.scrollUp; }
    QPixmap scrollDownImage() const { return m_style.images.scrollDown; }
    QPixmap handleUpperImage() const { return m_style.images.handleUpper; }
    QPixmap handleLowerImage() const { return m_style.images.handleLower; }
    QPixmap handleCenterImage() const { return m_style.images.handleCenter; }
    QPixmap handleGapImage() const { return m_style.images.handleGap; }

    void setScrollUpImage(const QPixmap& image) { setImage(m_style.images.scrollUp, image); }
    void setScrollDownImage(const QPixmap& image) { setImage(m_style.images.scrollDown, image); }
    void setHandleUpperImage(const QPixmap& image) { setImage(m_style.images.handleUpper, image); }
    void setHandleLowerImage(const QPixmap& image) { setImage(m_style.images.handleLower, image); }
    void setHandleCenterImage(const QPixmap& image) { setImage(m_style.images.handleCenter, image); }
    void setHandleGapImage(const QPixmap& image) { setImage(m_style.images.handleGap, image); }

private:
    void setImage(QPixmap& image, const QPixmap& newImage);

    CScrollBarStyle m_style;
};
