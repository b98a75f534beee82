/*
 * Shows one choice of a parameter as a button made from pictures, either a separate picture for
 * each state or one combined image with a row for each state. A button stands for the number in
 * onValue. The mouse, key and show handlers of the Qt button are overridden, and looksPressed
 * joins Qt's own down state with a timer, so that the pressed look can outlast the press. The
 * click delay and the undo addresses have no fields of their own: getters and setters go straight
 * to the timer and the address object.
 */
#pragma once

#include <QRadioButton>
#include <QTimer>

#include "widgets/foundation/bound_widget.h"

// One of several buttons that choose between the values of a parameter. The buttons of a group lie in one
// parent widget.
class KV_API CRadioButton : public BoundWidget<QRadioButton> {
    Q_OBJECT
    KV_BOUND_WIDGET
    Q_PROPERTY(QPixmap offState READ offState WRITE setOffState)
    Q_PROPERTY(QPixmap trackingState READ trackingState WRITE setTrackingState)
    Q_PROPERTY(QPixmap onState READ onState WRITE setOnState)
    Q_PROPERTY(int onValue READ onValue WRITE setOnValue)
    Q_PROPERTY(int clickDelay READ clickDelay WRITE setClickDelay)
    Q_PROPERTY(QPixmap combinedImage READ combinedImage WRITE setCombinedImage)
    Q_PROPERTY(int nSubImages READ nSubImages WRITE setnSubImages)
    Q_PROPERTY(Qt::Alignment alignment READ alignment WRITE setAlignment)
    Q_PROPERTY(RadioOnOffStateTrigger onTrigger READ onTrigger WRITE setOnTrigger)
    Q_PROPERTY(QString undoNamedAddressList READ undoNamedAddressList WRITE setUndoNamedAddressList)
    Q_PROPERTY(QRect radioDrawWidgetRect READ radioDrawWidgetRect WRITE setRadioDrawWidgetRect)

public:
    enum RadioOnOffStateTrigger { buttonRelease, buttonPush };
    // Makes the names known to Qt's meta-object system, so that the onTrigger property can be set
    // by name, as in a style sheet.
    Q_ENUM(RadioOnOffStateTrigger)

    explicit CRadioButton(QWidget* parent = nullptr, const char* name = nullptr);

    void setDrawFunc(void (*draw)(QPainter*)); // Draws over the button's picture.

    void repaintScreenPrimitive(QPainter& painter) override;

    QPixmap offState() const { return m_offState; }
    QPixmap trackingState() const { return m_trackingState; }
    QPixmap onState() const { return m_onState; }
    int onValue() const { return m_onValue; }
    int clickDelay() const { return m_clickDelay.interval(); }
    QPixmap combinedImage() const { return m_combinedImage; }
    int nSubImages() const { return m_subImages; }
    Qt::Alignment alignment() const { return m_alignment; }
    RadioOnOffStateTrigger onTrigger() const { return m_onTrigger; }
    QString undoNamedAddressList() const { return m_undoAddresses.text(); }
    // Falls back to the whole widget while no valid rectangle is set. The fallback is computed at
    // each call, so it follows a resize.
    QRect radioDrawWidgetRect() const { return m_drawRect.isValid() ? m_drawRect : rect(); }

signals:
    void valueChanged(int value); // The button was chosen.

public slots:
    void setOffState(const QPixmap& picture); // The widget takes the picture's size.
    void setTrackingState(const QPixmap& picture);
    void setOnState(const QPixmap& picture);
    // Only stores the number. The checked state is not compared with the parameter here.
    void setOnValue(int value) { m_onValue = value; }
    void setClickDelay(int milliseconds) { m_clickDelay.setInterval(milliseconds); }
    void setCombinedImage(const QPixmap& image); // Rows: off and on, or on, off and pressed.
    void setnSubImages(int rows);
    void setAlignment(Qt::Alignment alignment); // Aligns the picture in the radioDrawWidgetRect.
    void setOnTrigger(CRadioButton::RadioOnOffStateTrigger trigger) { m_onTrigger = trigger; }
    void setUndoNamedAddressList(const QString& namedAddresses) { m_undoAddresses.setText(namedAddresses); }
    void setRadioDrawWidgetRect(const QRect& rect); // The area where the button can be clicked.
    void valueChange(bool checked);

protected:
    // Qt asks this during mouse handling to decide whether a position belongs to the button.
    bool hitButton(const QPoint& position) const override;
    // A click on a chosen button leaves it chosen: setChecked(true) then changes nothing and
    // toggled is not emitted.
    void nextCheckState() override { setChecked(true); }
    void mousePressEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void showEvent(QShowEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void keyReleaseEvent(QKeyEvent* event) override;

private:
    // The timer counts as well as the real press, so the look ends when the later of the two is
    // over.
    bool looksPressed() const { return isDown() || m_clickDelay.isActive(); }
    void showChosen(bool chosen);
    int imageRow() const;
    void drawCombinedImage(QPainter& painter) const;

    QPixmap m_offState;
    QPixmap m_trackingState;
    QPixmap m_onState;
    int m_onValue = 0;
    QPixmap m_combinedImage;
    int m_subImages = 0;
    Qt::Alignment m_alignment = Qt::AlignLeft | Qt::AlignVCenter;
    RadioOnOffStateTrigger m_onTrigger = buttonRelease;
    UndoAddresses m_undoAddresses{this};
    // A width and height of -1 make isValid() false, which marks the rectangle as not set.
    QRect m_drawRect{0, 0, -1, -1};
    // Null until a function is set, so it must be tested before a call. A plain pointer cannot
    // carry captured state.
    void (*m_draw)(QPainter*) = nullptr;
    QTimer m_clickDelay; // Keeps the tracking picture for a moment, so that a short click is seen.
};
