#pragma once

#include <QPixmap>

#include "widgets/foundation/bound_widget.h"
#include "widgets/sliders/CSlider.h"

// A slider for a value of the device. It shows a knob over a background, or a film strip of the whole fader
// with the minimum first. Some parameters, such as levels, say themselves which value belongs to which knob position.
class KV_API CFader : public BoundWidget<CSlider> {
    Q_OBJECT
    KV_BOUND_WIDGET
    Q_PROPERTY(int nSubImages READ nSubImages WRITE setnSubImages)
    Q_PROPERTY(QPixmap thumbImage READ thumbImage WRITE setThumbImage)
    Q_PROPERTY(bool flipValues READ flipValues WRITE setFlipValues)
    Q_PROPERTY(int tableId READ tableId WRITE setTableId)
    Q_PROPERTY(QPixmap pixmap READ pixmap WRITE setPixmap)
    Q_PROPERTY(QPixmap stripPixmap READ stripPixmap WRITE setStripPixmap)
    Q_PROPERTY(QRect knobSlider READ knobSlider WRITE setKnobSlider)
    Q_PROPERTY(bool stopCenterAbsolutely READ stopCenterAbsolutely WRITE setStopCenterAbsolutely)

public:
    explicit CFader(QWidget* parent = nullptr);

    QSize sizeHint() const override;
    void polish() override { emit_textualValueChange(); }
    void repaintScreenPrimitive(QPainter& painter) override;
    int positionFromValue(int value) const override;
    int valueFromPosition(int position) const override;

    int nSubImages() const { return m_subImages; }
    QPixmap thumbImage() const { return m_thumbImage; }
    bool flipValues() const { return m_flipValues; }
    int tableId() const { return m_tableId; }
    QPixmap pixmap() const { return m_pixmap; }
    QPixmap stripPixmap() const { return m_stripPixmap; }
    QRect knobSlider() const { return m_knobSlider; }
    bool stopCenterAbsolutely() const { return m_stopCenterAbsolutely; }

    void setStripPixmap(const QPixmap& strip);
    void setKnobSlider(const QRect& knob); // The knob's size if it has no picture.
    // True: in the middle of its way, the knob stands for the middle value.
    void setStopCenterAbsolutely(bool stop) { m_stopCenterAbsolutely = stop; }

public slots:
    void setnSubImages(int rows); // The rows of the knob's picture. The last one is for a disabled fader.
    void setThumbImage(const QPixmap& image);
    void setFlipValues(bool flip); // True: the maximum lies at the start of the way.
    void setTableId(int tableId) { m_tableId = tableId; }
    void setPixmap(const QPixmap& background);
    void useDisabledImage(bool use);
    void acceptNum(double number); // Takes a number that the user has typed.
    void emit_textualValueChange();

signals:
    void textualValueChange(const QString& text);

protected:
    SliderMode getSlidermodeMemAPI() const override;
    void branchProcessingModeSlider(int place) override;
    int applyFlipedTransformation(int number, int first, int last) const override;
    QSize knobSize() const override;
    void updateKnob() override { redraw(); }
    void valueChange() override;

    void slideTimer() override;

    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void enterEvent(QEnterEvent* event) override;

private:
    void updateInformation(const QPoint& pointer);
    void drawStrip(QPainter& painter) const;

    int m_subImages = 1;
    QPixmap m_thumbImage;
    bool m_flipValues = false;
    int m_tableId = 5;
    QPixmap m_pixmap;
    QPixmap m_stripPixmap;
    QRect m_knobSlider;
    bool m_stopCenterAbsolutely = false;
    bool m_useDisabledImage = false;
    IMemAPI::TSingleBaseAddress m_pressedFor;
};
