#pragma once

#include <functional>
#include <optional>

#include <QTimer>
#include <QWidget>

#include "widgets/foundation/bound_widget.h"
#include "widgets/foundation/range_control.h"
#include "widgets/foundation/wheel_notches.h"
#include "widgets/sliders/slider_row_layout.h"

// A row of sliders for the steps of a wave. Each has a parameter of its own; their named addresses are joined by ";".
// The wave's line runs through the knobs. Dragging over the row draws the wave, with Shift a straight line.
class KV_API CPluralSliders : public BoundWidget<QWidget>, public RangeControl {
    Q_OBJECT
    KV_BOUND_WIDGET
    Q_PROPERTY(QString undoNamedAddressList READ undoNamedAddressList WRITE setUndoNamedAddressList)
    Q_PROPERTY(int minValue READ minValue WRITE setMinValue)
    Q_PROPERTY(int maxValue READ maxValue WRITE setMaxValue)
    Q_PROPERTY(int lineStep READ lineStep WRITE setLineStep)
    Q_PROPERTY(int pageStep READ pageStep WRITE setPageStep)
    Q_PROPERTY(QPixmap sliderImage READ sliderImage WRITE setSliderImage)
    Q_PROPERTY(QPixmap sliderBackImage READ sliderBackImage WRITE setSliderBackImage)
    Q_PROPERTY(int sliderCount READ sliderCount WRITE setSliderCount)
    Q_PROPERTY(QPoint startSliderPoint READ startSliderPoint WRITE setStartSliderPoint)
    Q_PROPERTY(QRect sliderRect READ sliderRect WRITE setSliderRect)
    Q_PROPERTY(QRect sliderRange READ sliderRange WRITE setSliderRange)
    Q_PROPERTY(QRect knobSlider READ knobSlider WRITE setKnobSlider)
    Q_PROPERTY(bool flipValues READ flipValues WRITE setFlipValues)
    Q_PROPERTY(int sliderInterval READ sliderInterval WRITE setSliderInterval)
    Q_PROPERTY(SLIDERSLOPE sliderSlope READ sliderSlope WRITE setSliderSlope)
    Q_PROPERTY(bool isDrawAuxiliaryLine READ isDrawAuxiliaryLine WRITE setIsDrawAuxiliaryLine)

public:
    // The steps that the wave glides to instead of leaping: upward ones, downward ones, or both.
    enum SLIDERSLOPE { SlopeOff, SlopeUp, SlopeDown, SlopeUpAndDown };
    Q_ENUM(SLIDERSLOPE)

    explicit CPluralSliders(QWidget* parent = nullptr, const char* name = nullptr);

    void setNamedAddress(const QString& namedAddresses) override;
    void connectMemAPI() override { valueChange(); }
    QList<IMemAPI::TSingleAddress*> getAddressList() override; // The parameter of the slider under the pointer.
    void repaintScreenPrimitive(QPainter& painter) override;

    // Returns the number of steps. choice: the value of the parameter for it.
    static int getSliderCount(int choice);

    QString undoNamedAddressList() const { return m_undoAddresses.text(); }
    QPixmap sliderImage() const { return m_sliderImage; }
    QPixmap sliderBackImage() const { return m_sliderBackImage; }
    int sliderCount() const { return m_layout.count; }
    QPoint startSliderPoint() const { return m_layout.start; }
    QRect sliderRect() const { return {{0, 0}, m_layout.slider}; }
    QRect sliderRange() const { return m_sliderRange; }
    QRect knobSlider() const { return m_knobSlider; }
    bool flipValues() const { return m_flipValues; }
    int sliderInterval() const { return m_layout.interval; }
    SLIDERSLOPE sliderSlope() const { return m_sliderSlope; }
    bool isDrawAuxiliaryLine() const { return m_isDrawAuxiliaryLine; }

    void setUndoNamedAddressList(const QString& namedAddresses) { m_undoAddresses.setText(namedAddresses); }
    void setSliderImage(const QPixmap& image) { change(m_sliderImage, image); }
    void setSliderBackImage(const QPixmap& image) { change(m_sliderBackImage, image); }
    void setSliderCount(int count); // Hides the steps after these. They keep their values.
    void setStartSliderPoint(const QPoint& point) { change(m_layout.start, point); }
    void setSliderRect(const QRect& rect) { change(m_layout.slider, rect.size()); }
    void setSliderRange(const QRect& range) { change(m_sliderRange, range); } // Only its height counts.
    void setKnobSlider(const QRect& knob) { change(m_knobSlider, knob); }     // Only its height counts.
    void setFlipValues(bool flip) { change(m_flipValues, flip); }             // True: higher values lie higher.
    void setSliderInterval(int interval) { change(m_layout.interval, interval); }
    void setSliderSlope(SLIDERSLOPE slope) { change(m_sliderSlope, slope); }
    void setIsDrawAuxiliaryLine(bool draw) { change(m_isDrawAuxiliaryLine, draw); }

signals:
    void sliderValueChanged(QList<int>& values); // The values of all steps.
    void slopeChanged(int slope);
    void stepChanged(int choice);

public slots:
    void valueChange() override { valueChange(false); }
    void valueChange(bool deferred); // Reads the steps. deferred: emits one signal for many changes.
    void sliderUpdate();

    void sliderStepChange(int choice);
    void sliderSlopeChange(int slope);

    void sliderRandom();
    void sliderAll63();
    void sliderDefault();
    void sliderAllMinus64();
    void sliderSawup();
    void sliderSawdown();
    void sliderEvenstep();
    void sliderOddstep();

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void keyReleaseEvent(QKeyEvent* event) override;
    void enterEvent(QEnterEvent* event) override;
    void leaveEvent(QEvent* event) override;
    void rangeChange() override { redraw(); }

private:
    template <class Property> void change(Property& property, const Property& value)
    {
        property = value;
        redraw();
    }

    int mirrored(int value) const { return m_flipValues ? minValue() + maxValue() - value : value; }
    int valueAt(int y) const;
    int knobTop(int step) const;
    void setSteps(int first, const QList<int>& values);
    void moveSlider(const QPoint& point);
    void moveSlidersToLine(const QPoint& from, const QPoint& to);
    void inform(int slider);

    struct Limits {
        int minimum = 0;
        int maximum = 0;
    };
    using ValueOfStep = std::function<int(int step)>;
    Limits limitsOf(int step) const;
    bool beginPreset(); // Makes an undo step. False: there is no memory to write to.
    void fill(const ValueOfStep& valueOf);
    void applyPreset(const ValueOfStep& valueOf);

    bool glides(int fromY, int toY) const;

    QPixmap m_sliderImage;
    QPixmap m_sliderBackImage;
    SliderRowLayout m_layout;
    QRect m_sliderRange;
    QRect m_knobSlider;
    bool m_flipValues = false;
    SLIDERSLOPE m_sliderSlope = SlopeOff;
    bool m_isDrawAuxiliaryLine = true;

    QList<int> m_values;
    QList<CSimpleNotifier*> m_notifiers; // one for each step
    UndoAddresses m_undoAddresses{this};
    QTimer m_updateTimer;

    IMemAPI::TSingleBaseAddress m_pressedFor;
    QPoint m_mousePoint;               // The keys move the slider at this place.
    std::optional<QPoint> m_dragPoint; // the present place of a drag
    std::optional<QPoint> m_lineStart; // where the straight line begins that is being drawn
    int m_informed = -1;               // the slider whose information is shown
    WheelNotches m_wheelNotches;
};
