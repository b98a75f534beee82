#pragma once

#include <QColor>

#include "widgets/sliders/CSliderChild.h"

// Two knobs on one horizontal way, for the lower and the upper limit of a range, which is shaded. The mouse moves the
// knob under the pointer, else the nearest one. The keys move the knob that moved last, and so does the mouse where the
// knobs overlap.
class KV_API CTwinSlider : public BoundWidget<QWidget> {
    Q_OBJECT
    KV_BOUND_WIDGET
    Q_PROPERTY(QPixmap sliderImage READ sliderImage WRITE setSliderImage)
    Q_PROPERTY(QPixmap sliderBackImage READ sliderBackImage WRITE setSliderBackImage)
    Q_PROPERTY(QRect moveDomain READ moveDomain WRITE setMoveDomain)
    Q_PROPERTY(QColor fillColor READ fillColor WRITE setFillColor)
    Q_PROPERTY(QRect fillRect READ fillRect WRITE setFillRect)
    Q_PROPERTY(QString lowAddress READ lowAddress WRITE setLowAddress)
    Q_PROPERTY(QString highAddress READ highAddress WRITE setHighAddress)
    Q_PROPERTY(QRect entireSliderSize READ entireSliderSize WRITE setEntireSliderSize)
    Q_PROPERTY(int fillColorAlpha READ fillColorAlpha WRITE setFillColorAlpha)

public:
    enum SLIDER_KIND { LowSlider, HighSlider };

    explicit CTwinSlider(QWidget* parent = nullptr);

    void connectMemAPI() override {} // Each knob watches its own value.
    QList<IMemAPI::TSingleAddress*> getAddressList() override;
    void repaintScreenPrimitive(QPainter& painter) override;

    QPixmap sliderImage() const { return m_low.thumbImage(); }
    QPixmap sliderBackImage() const { return m_sliderBackImage; }
    QRect moveDomain() const { return m_moveDomain; }
    QColor fillColor() const { return m_fillColor; }
    QRect fillRect() const { return m_fillRect; }
    QString lowAddress() { return m_low.namedAddress(); }
    QString highAddress() { return m_high.namedAddress(); }
    QRect entireSliderSize() const { return m_low.entireSliderSize(); }
    int fillColorAlpha() const { return m_fillColorAlpha; }

    void setSliderImage(const QPixmap& image);
    void setSliderBackImage(const QPixmap& image);
    void setMoveDomain(const QRect& domain); // The way of the knobs.
    void setFillColor(const QColor& color);
    void setFillRect(const QRect& rect); // Only its height counts.
    void setLowAddress(const QString& namedAddress) { m_low.setNamedAddress(namedAddress); }
    void setHighAddress(const QString& namedAddress) { m_high.setNamedAddress(namedAddress); }
    void setEntireSliderSize(const QRect& area); // The area where the pointer moves the knobs.
    void setFillColorAlpha(int alpha);

    void setPrioritySlider(SLIDER_KIND kind);
    int getSliderPos(const CSliderChild& knob) const { return m_moveDomain.left() + knob.sliderStart(); }

public slots:
    void valueChangeLow() { setPrioritySlider(LowSlider); }
    void valueChangeHigh() { setPrioritySlider(HighSlider); }
    void valueChange() { redraw(); }

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override { m_priority->keyPressEvent(event); }
    void keyReleaseEvent(QKeyEvent* event) override { m_priority->keyReleaseEvent(event); }
    void focusOutEvent(QFocusEvent* event) override { m_priority->focusOutEvent(event); }
    void hideEvent(QHideEvent* event) override;
    void enterEvent(QEnterEvent* event) override;

private:
    QMouseEvent forKnobs(const QMouseEvent& event) const;
    void chooseKnobAt(const QPoint& pointer);
    void chooseNearestKnob(int x);
    void updateInformation(const QPoint& pointer);

    QPixmap m_sliderBackImage;
    QRect m_moveDomain;
    QColor m_fillColor{0, 0, 0, 0};
    int m_fillColorAlpha = 0;
    QRect m_fillRect;
    CSliderChild m_low{this};
    CSliderChild m_high{this};
    CSliderChild* m_priority = &m_low;
    bool m_wheelChoiceMade = false; // The wheel keeps its knob until the pointer moves.
};
