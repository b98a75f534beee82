#pragma once

#include <QPointer>
#include <QPushButton>
#include <QTimer>

#include "widgets/foundation/bound_widget.h"

// A switch or push button made of pictures. It is on while its parameter has the on-value. This value is 1. For another
// one, set the property boolClipValue to the on-value plus 1.
class KV_API COnOffButton : public BoundWidget<QPushButton> {
    Q_OBJECT
    KV_BOUND_WIDGET
    Q_PROPERTY(bool invertedLogic READ invertedLogic WRITE setInvertedLogic)
    Q_PROPERTY(int boolClipValue READ boolClipValue WRITE setBoolClipValue)
    Q_PROPERTY(bool hasOffState READ hasOffState WRITE setHasOffState)
    Q_PROPERTY(bool disabledUI READ disabledUI WRITE setDisabledUI)
    Q_PROPERTY(bool disableAutoHide READ disableAutoHide WRITE setDisableAutoHide)
    Q_PROPERTY(bool hasDisableImage READ hasDisableImage WRITE setHasDisableImage)
    Q_PROPERTY(bool useTrackingImage READ useTrackingImage WRITE setUseTrackingImage)
    Q_PROPERTY(TOnOffStateTrigger offStateTrigger READ offStateTrigger WRITE setOffStateTrigger)
    Q_PROPERTY(TOnOffStateTrigger onStateTrigger READ onStateTrigger WRITE setOnStateTrigger)
    Q_PROPERTY(QPixmap combinedImage READ combinedImage WRITE setCombinedImage)
    Q_PROPERTY(int nSubImages READ nSubImages WRITE setnSubImages)
    Q_PROPERTY(int nImageCategories READ nImageCategories WRITE setnImageCategories)
    Q_PROPERTY(bool imagesSwapped READ imagesSwapped WRITE setimagesSwapped)
    Q_PROPERTY(QPoint widgetPicDrawPoint READ widgetPicDrawPoint WRITE setWidgetPicDrawPoint)

public:
    enum TOnOffStateTrigger { buttonRelease, buttonPush };
    Q_ENUM(TOnOffStateTrigger)

    explicit COnOffButton(QWidget* parent = nullptr, const char* name = nullptr);

    void polish() override;
    void repaintScreenPrimitive(QPainter& painter) override;
    QPixmap staticPixmap() const; // The picture of the present state.
    virtual bool blinkingMode() const { return false; }
    bool setClicked(bool clicked);      // Makes it look pressed or not. Returns whether it looked pressed before.
    void disconnectAutomaticObserver(); // From now on, toggling writes nothing.
    bool isBlank() const override { return m_combinedImage.isNull(); }

    bool invertedLogic() const { return m_invertedLogic; }
    int boolClipValue() const { return m_boolClipValue; }
    bool hasOffState() const { return m_hasOffState; }
    bool disableAutoHide() override { return m_disableAutoHide; }
    bool hasDisableImage() const { return m_hasDisableImage; }
    bool useTrackingImage() const { return m_useTrackingImage; }
    TOnOffStateTrigger onStateTrigger() const { return m_onStateTrigger; }
    TOnOffStateTrigger offStateTrigger() const { return m_offStateTrigger; }
    QPixmap combinedImage() const { return m_combinedImage; }
    int nSubImages() const { return m_subImages; }
    int nImageCategories() const { return m_imageCategories; }
    bool imagesSwapped() const { return m_imagesSwapped; }
    QPoint widgetPicDrawPoint() const { return m_widgetPicDrawPoint; }

signals:
    void valueChanged(int value); // for derived buttons

public slots:
    // On while the parameter does NOT have the on-value.
    void setInvertedLogic(bool inverted) { m_invertedLogic = inverted; }
    void setBoolClipValue(int valuePlusOne) { m_boolClipValue = valuePlusOne; }
    void setHasOffState(bool hasOffState) { m_hasOffState = hasOffState; } // True: a click on a lit button writes 0.
    void setDisabledUI(bool disabled) override;
    void setDisableAutoHide(bool disable) { m_disableAutoHide = disable; }
    void setOnStateTrigger(COnOffButton::TOnOffStateTrigger trigger) { m_onStateTrigger = trigger; }
    void setOffStateTrigger(COnOffButton::TOnOffStateTrigger trigger) { m_offStateTrigger = trigger; }

    // Rows: off, on, pressed and disabled; the last two are optional. setCurrentImage() chooses the column.
    void setCombinedImage(const QPixmap& image);
    void setnSubImages(int rows);
    void setnImageCategories(int columns);
    void setCurrentImage(int column);
    void setHasDisableImage(bool has); // The last row is the disabled one, even if there are fewer than four.
    void setUseTrackingImage(bool use);
    void setimagesSwapped(bool swapped);
    void setWidgetPicDrawPoint(const QPoint& point);

    void setNonBoolValue(int value); // Shows the state for this value. If the state changes, it is written.
    // The button shows and writes the notifier's value instead of its own.
    void setSelectionObject(CSimpleNotifier* notifier) { m_selectionObject = notifier; }
    void handleStateChanged(bool checked);

protected:
    bool hitButton(const QPoint& position) const override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void showEvent(QShowEvent* event) override;

private:
    TMemProxy& source() const; // The selection object if there is one, else the button.
    int onValue() const { return m_boolClipValue != 0 ? m_boolClipValue - 1 : 1; }
    bool meansOn(int value) const { return (value == onValue()) != m_invertedLogic; }
    bool looksPressed() const { return isDown() || m_clickDelay.isActive(); }
    int imageRow() const;
    bool isLit() const; // Whether a blinking button is lit now.
    void followBlinking();

    TOnOffStateTrigger m_onStateTrigger = buttonRelease;
    TOnOffStateTrigger m_offStateTrigger = buttonRelease;
    int m_boolClipValue = 0;
    bool m_invertedLogic = false;
    bool m_hasOffState = false;
    bool m_disableAutoHide = false;
    QPointer<CSimpleNotifier> m_selectionObject;

    QPixmap m_combinedImage;
    int m_subImages = 0;
    int m_imageCategories = 1;
    int m_currentImage = 0;
    bool m_hasDisableImage = false;
    bool m_useTrackingImage = true;
    bool m_imagesSwapped = false;
    QPoint m_widgetPicDrawPoint;
    QTimer m_clickDelay; // Keeps the pressed look for a moment, so that a short click is seen.
};
