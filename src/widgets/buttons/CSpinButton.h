/*
 * Keeps the state of a two-arrow stepper on top of QAbstractSlider, which supplies the value, the
 * range and the page step. A Part names the effect of a step, not the place of an arrow: partFor
 * applies the inverted setting on input, and painting turns it back to find the arrow. m_pressed
 * is the part held by the mouse, while m_lit is the one shown and can outlast it.
 */
#pragma once

#include <QAbstractSlider>
#include <QTimer>

#include "widgets/foundation/bound_widget.h"
#include "widgets/foundation/wheel_notches.h"

// Two small arrows that step a value up and down. With vertical orientation they lie above each other, else
// side by side.
class KV_API CSpinButton : public BoundWidget<QAbstractSlider> {
    Q_OBJECT
    KV_BOUND_WIDGET
    Q_PROPERTY(QPixmap combinedImage READ combinedImage WRITE setCombinedImage)
    Q_PROPERTY(int tableId READ tableId WRITE setTableId)
    Q_PROPERTY(bool autoRepeat READ autoRepeat WRITE setAutoRepeat)
    Q_PROPERTY(bool loop READ loop WRITE setLoop)
    Q_PROPERTY(int nImageCategories READ nImageCategories WRITE setnImageCategories)
    Q_PROPERTY(bool actionAccordingToMemAPI READ actionAccordingToMemAPI WRITE setActionAccordingToMemAPI)

public:
    explicit CSpinButton(QWidget* parent = nullptr);

    QSize sizeHint() const override { return {16, 16}; }
    // Lets a layout shrink the button below its preferred 16 by 16 pixels.
    QSize minimumSizeHint() const override { return {0, 0}; }
    void repaintScreenPrimitive(QPainter& painter) override;

    // Single steps, page steps and user input end up here, so an override changes them all.
    virtual void stepBy(int steps);
    void stepUp() { stepBy(1); }
    void stepDown() { stepBy(-1); }
    // Does not go through step, so nothing lights up; a page that is too long is looped or limited
    // in stepBy.
    void pageUp() { stepBy(pageStep()); }
    void pageDown() { stepBy(-pageStep()); }
    bool invertedControlsMemAPI() const; // As in the preferences, or as set if actionAccordingToMemAPI is off.

    QPixmap combinedImage() const { return m_combinedImage; }
    int tableId() const { return m_tableId; }
    bool autoRepeat() const { return m_autoRepeat; }
    bool loop() const { return m_loop; }
    int nImageCategories() const { return m_imageCategories; }
    bool actionAccordingToMemAPI() const { return m_actionAccordingToMemAPI; }

    void setCombinedImage(const QPixmap& image); // Rows: idle, up, down.
    void setTableId(int tableId) { m_tableId = tableId; }
    void setAutoRepeat(bool repeat) { m_autoRepeat = repeat; }
    void setLoop(bool loop) { m_loop = loop; } // A step beyond one end of the range goes to the other end.
    void setnImageCategories(int count) { m_imageCategories = count; }
    void setActionAccordingToMemAPI(bool byPreferences) { m_actionAccordingToMemAPI = byPreferences; }

public slots:
    void setCurrentImage(int category);

signals:
    void clicked();
    // Hides the slider's signal of the same name, so a connection to the number must name
    // QAbstractSlider.
    void valueChanged(const QString& text);
    void editEnd();

protected:
    bool event(QEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void keyReleaseEvent(QKeyEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void hideEvent(QHideEvent* event) override;

protected slots:
    // Connected to the slider's signal in the constructor. As the call is virtual, an override
    // takes the place of the storing done here.
    virtual void valueChange(int value);
    void clickOperation();
    void repeatOperation();

private:
    // The order must match the rows of the combined image, because painting uses the values as row
    // numbers.
    enum Part { None, Up, Down };

    Part partAt(const QPoint& position) const;
    // Works as an exclusive or: with inverted controls the upper arrow gives Down and the lower
    // one gives Up.
    Part partFor(bool up) const { return up != invertedControlsMemAPI() ? Up : Down; }
    // The part must not be None, which would count as Down. So release stops the repeat timer when
    // it clears m_pressed.
    bool step(Part part, int size, bool mayLoop); // False: the range ends here.
    void light(Part part);
    void release();

    QPixmap m_combinedImage;
    Part m_pressed = None;
    // The address that was bound at the press; repeating ends once the widget's address differs
    // from it.
    IMemAPI::TSingleBaseAddress m_pressedFor;
    Part m_lit = None;
    QTimer m_litTimer;
    QTimer m_repeatTimer;
    WheelNotches m_wheelNotches;
    bool m_autoRepeat = true;
    bool m_loop = false;
    bool m_actionAccordingToMemAPI = true;
    int m_tableId = 0;
    int m_imageCategories = 1;
    int m_currentImage = 0;
};
