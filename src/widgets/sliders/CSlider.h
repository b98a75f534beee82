#pragma once

#include <QTimer>
#include <QWidget>

#include "widgets/foundation/parked_pointer.h"
#include "widgets/foundation/range_control.h"
#include "widgets/foundation/wheel_notches.h"

// A knob on a straight way, moved by the pointer, the wheel and the keys. Its position is the distance from
// the start of the way to the near edge of the knob. While Shift is held, it moves at a quarter of the speed.
class KV_API CSlider : public QWidget, public RangeControl {
    Q_OBJECT
    Q_PROPERTY(int minValue READ minValue WRITE setMinValue)
    Q_PROPERTY(int maxValue READ maxValue WRITE setMaxValue)
    Q_PROPERTY(int lineStep READ lineStep WRITE setLineStep)
    Q_PROPERTY(int pageStep READ pageStep WRITE setPageStep)
    Q_PROPERTY(int value READ value WRITE setValue)
    Q_PROPERTY(bool tracking READ tracking WRITE setTracking)
    Q_PROPERTY(Qt::Orientation orientation READ orientation WRITE setOrientation)
    Q_PROPERTY(TickSetting tickmarks READ tickmarks WRITE setTickmarks)
    Q_PROPERTY(int tickInterval READ tickInterval WRITE setTickInterval)
    Q_PROPERTY(bool horDir READ horDir WRITE setHorDir)
    Q_PROPERTY(QRect slideRange READ slideRange WRITE setSlideRange)
    Q_PROPERTY(QRect entireSliderSize READ entireSliderSize WRITE setEntireSliderSize)

public:
    enum TickSetting { NoMarks, AboveOrLeft, BelowOrRight, BothSides };
    Q_ENUM(TickSetting)

    // What a press beside the knob does.
    enum SliderMode {
        Jump,     // the knob comes under the pointer
        KnobOnly, // nothing
        Creep,    // while the button is held, the knob moves towards the pointer
        Relative, // the hidden pointer drags the knob from its present place
    };
    enum State { Idle, Dragging, TimingUp, TimingDown };

    explicit CSlider(QWidget* parent = nullptr);

    QSize sizeHint() const override { return styledSize(84); }
    QSize minimumSizeHint() const override { return styledSize(getSlideLength()); }

    bool tracking() const { return m_tracking; }
    Qt::Orientation orientation() const { return m_orientation; }
    TickSetting tickmarks() const { return m_tickmarks; }
    int tickInterval() const { return m_tickInterval; }
    bool horDir() const { return m_horDir; }
    QRect slideRange() const { return m_slideRange; }
    QRect entireSliderSize() const { return m_entireSliderSize; }

    // False: the value changes only when the knob is released.
    void setTracking(bool tracking) { m_tracking = tracking; }
    void setOrientation(Qt::Orientation orientation);
    void setTickmarks(TickSetting marks);
    void setTickInterval(int interval);
    void setHorDir(bool horizontal) { m_horDir = horizontal; } // Only for the mouse wheel. True: turning it up adds.
    void setSlideRange(const QRect& range);                    // The knob's way. Empty: the whole widget.
    void setEntireSliderSize(const QRect& area);               // The slider's whole area. Empty: the whole widget.

    // Has no effect on a slider that takes its mode from the preferences.
    void setSliderMode(SliderMode mode) { m_sliderMode = mode; }
    SliderMode getSliderMode() const { return getSlidermodeMemAPI(); }
    void setUseBlankCursor(bool use) { m_useBlankCursor = use; } // False: the pointer stays visible in a relative drag.
    bool getUseBlankCursor() const { return m_useBlankCursor; }
    // The slider's place on the screen. Only a relative drag of a hidden slider needs it.
    void setWidgetGlobalPos(const QPoint& position) { m_widgetGlobalPos = position; }
    QPoint widgetGlobalPos() const { return m_widgetGlobalPos; }

    State tracking_state() const { return m_state; }
    // Whether the pointer holds or moves the knob.
    bool isHeld() const { return m_state != Idle || m_creepDirection != 0; }
    int sliderStart() const { return positionFromValue(m_sliderValue); }
    QRect sliderRect() const; // The knob's place.

    virtual int positionFromValue(int value) const;
    virtual int valueFromPosition(int position) const;

public slots:
    void setValue(int value) { RangeControl::setValue(value); }
    void addStep() { addPage(); }
    void subtractStep() { subtractPage(); }
    void addLine() { RangeControl::addLine(); }
    void subtractLine() { RangeControl::subtractLine(); }

signals:
    void valueChanged(int value);
    void changePos(int position);
    void sliderPressed();
    void sliderMoved(int value);
    void sliderReleased();
    void alternativeDisplayBegin();
    void alternativeDisplayEnd();

protected:
    virtual SliderMode getSlidermodeMemAPI() const { return m_sliderMode; }
    virtual void branchProcessingModeSlider(int place); // Is called for a press beside the knob.
    virtual int applyFlipedTransformation(int number, int /*first*/, int /*last*/) const { return number; }
    virtual QSize knobSize() const;
    virtual void updateKnob() { update(); }
    virtual QWidget& shownWidget() { return *this; } // The visible widget: this one, or the parent that draws it.

    void valueChange() override;
    void rangeChange() override;

    QRect area() const { return m_entireSliderSize.isEmpty() ? rect() : m_entireSliderSize; }
    int available() const; // The length of the way that the knob can move.
    int getSlideLength() const { return along(knobSize()); }

    void knobJump(int place);
    void knobRelative(int place);
    void knobComenear(int place);
    virtual void slideTimer(); // Is called again and again while the knob creeps.
    void endDrag();

    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void keyReleaseEvent(QKeyEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void hideEvent(QHideEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private:
    int along(const QPoint& point) const { return m_orientation == Qt::Horizontal ? point.x() : point.y(); }
    int along(const QSize& size) const { return m_orientation == Qt::Horizontal ? size.width() : size.height(); }
    int slideStart() const { return m_slideRange.isEmpty() ? 0 : along(m_slideRange.topLeft()); }
    bool isMirrored() const { return m_orientation == Qt::Horizontal && isRightToLeft(); }
    bool growsForward() const { return valueFromPosition(0) <= valueFromPosition(available()); }
    int getRealPosition() const { return sliderStart() + getSlideLength() / 2; }
    QSize styledSize(int length) const;

    QPoint parkingPlace();
    void setFine(bool fine);
    void moveFine(int pixels);
    void moveSlider(int position);
    void repeatTimeout();
    void creep();
    void stopCreeping();
    void autoMovingMousemove(int place);

    Qt::Orientation m_orientation = Qt::Vertical;
    bool m_tracking = true;
    bool m_horDir = false;
    TickSetting m_tickmarks = NoMarks;
    int m_tickInterval = 0;
    QRect m_slideRange;
    QRect m_entireSliderSize;

    SliderMode m_sliderMode = KnobOnly;
    bool m_useBlankCursor = true;
    QPoint m_widgetGlobalPos{-1, -1};

    int m_sliderValue = 0; // the value at the knob's place
    State m_state = Idle;
    int m_place = 0;       // the pointer's place on the knob's way
    int m_clickOffset = 0; // distance from the knob to the pointer
    bool m_fine = false;
    double m_fineValue = 0;
    ParkedPointer m_pointer;
    QTimer m_pageTimer;
    QTimer m_creepTimer;
    int m_creepTarget = 0;
    int m_creepDirection = 0;
    WheelNotches m_wheelNotches;
};
