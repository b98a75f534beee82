#pragma once

#include <optional>

#include <QAbstractSlider>
#include <QLabel>
#include <QPointer>

#include "widgets/foundation/bound_widget.h"
#include "widgets/foundation/hidden_drag.h"
#include "widgets/foundation/wheel_notches.h"

// A knob. Its pictures lie in a film strip with the minimum first. Angles are degrees, clockwise from the top.
class KV_API CDial : public BoundWidget<QAbstractSlider> {
    Q_OBJECT
    KV_BOUND_WIDGET
    Q_PROPERTY(QPixmap combinedImage READ combinedImage WRITE setCombinedImage)
    Q_PROPERTY(int nSubImages READ nSubImages WRITE setnSubImages)
    Q_PROPERTY(int nImageCategories READ nImageCategories WRITE setnImageCategories)
    Q_PROPERTY(int disabledImageIndex READ disabledImageIndex WRITE setDisabledImageIndex)
    Q_PROPERTY(bool inverted READ inverted WRITE setInverted)
    Q_PROPERTY(bool numberToolTip READ numberToolTip WRITE setNumberToolTip)
    Q_PROPERTY(double minimumDegree READ minimumDegree WRITE setMinimumDegree)
    Q_PROPERTY(double maximumDegree READ maximumDegree WRITE setMaximumDegree)
    Q_PROPERTY(int linearSpeed READ linearSpeed WRITE setLinearSpeed)
    Q_PROPERTY(bool highPrecision READ highPrecision WRITE setHighPrecision)
    Q_PROPERTY(double magnification READ magnification WRITE setMagnification)
    Q_PROPERTY(int tableId READ tableId WRITE setTableId)
    Q_PROPERTY(QString undoNamedAddressList READ undoNamedAddressList WRITE setUndoNamedAddressList)

public:
    explicit CDial(QWidget* parent = nullptr);
    ~CDial() override;

    void repaintScreenPrimitive(QPainter& painter) override;

    QPixmap combinedImage() const { return m_combinedImage; }
    int nSubImages() const { return m_subImages; }
    int nImageCategories() const { return m_imageCategories; }
    int disabledImageIndex() const { return m_disabledImageIndex; }
    bool inverted() const { return m_inverted; }
    bool numberToolTip() const { return m_valueTip; }
    double minimumDegree() const { return m_minimumDegree; }
    double maximumDegree() const { return m_maximumDegree; }
    int linearSpeed() const { return m_linearSpeed; }
    bool highPrecision() const { return m_highPrecision; }
    double magnification() const { return m_magnification; }
    int tableId() const { return m_tableId; }
    QString undoNamedAddressList() const { return m_undoAddresses.text(); }

    void setCombinedImage(const QPixmap& image);
    void setnSubImages(int rows);
    void setnImageCategories(int columns);
    void setDisabledImageIndex(int row); // The picture of a disabled dial. -1: a grey copy.
    void setInverted(bool inverted);
    void setNumberToolTip(bool show); // True: the value's text appears while the pointer is over the dial.
    void setMinimumDegree(double degree);
    void setMaximumDegree(double degree);
    void setLinearSpeed(int speed) { m_linearSpeed = speed; }
    void setHighPrecision(bool precise) { m_highPrecision = precise; }
    void setMagnification(double factor) { m_magnification = factor; } // The factor for movements while Shift is held.
    void setTableId(int tableId) { m_tableId = tableId; }
    void setUndoNamedAddressList(const QString& namedAddresses) { m_undoAddresses.setText(namedAddresses); }

signals:
    void memoryAPIValueChange(int value);
    void textualValueChange(const QString& text);

public slots:
    void setCurrentImage(int column);
    virtual void valueChange(int value);
    virtual void updateDial() { redraw(); }

protected:
    // How a knob follows the pointer. The preferences choose it.
    enum KnobMode {
        Direct,   // the knob points at the pointer
        Relative, // the knob turns by the same angle as the pointer
        Linear,   // moving the hidden pointer up or right turns the knob up
    };

    KnobMode readKnobMode();
    bool isPressed() const { return m_pressed; }
    bool isPointerHidden() const { return m_hiddenDrag.isActive(); }
    virtual bool isOnNumber(const QPoint&) const { return false; }
    virtual void mousePress(const QMouseEvent& press);
    virtual void mouseMove(const QPoint& position);
    virtual void mouseRelease();

    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void keyReleaseEvent(QKeyEvent* event) override;
    void enterEvent(QEnterEvent* event) override;
    void leaveEvent(QEvent* event) override;
    void hideEvent(QHideEvent* event) override;

private:
    double span() const; // The angle from the minimum to the maximum.
    // The angle from the minimum to this position. It is negative below the minimum, as far as the middle of the gap
    // between maximum and minimum.
    double angleAt(const QPoint& position) const;
    double angleOf(int value) const;
    int valueAt(double angle) const;

    void setFine(bool fine);
    void showTipText(const QString& text);
    int imageRow() const;

    QPixmap m_combinedImage;
    int m_subImages = 1;
    int m_imageCategories = 1;
    int m_currentImage = 0;
    int m_disabledImageIndex = -1;
    bool m_inverted = false;
    double m_minimumDegree = -150;
    double m_maximumDegree = 150;
    int m_linearSpeed = 1;
    bool m_highPrecision = true;
    double m_magnification = 0.25;
    int m_tableId = 0;
    UndoAddresses m_undoAddresses{this};
    QPointer<QLabel> m_valueTip;

    KnobMode m_knobMode = Direct;
    bool m_pressed = false;
    std::optional<QPoint> m_quietPress; // a press that turns the knob only if it becomes a drag
    bool m_fine = false;
    bool m_fineEnded = false; // Shift was released after the last movement
    QPoint m_pointer;
    double m_pointerAngle = 0; // counts on after a full turn
    double m_offset = 0;       // the pointer's angle minus the knob's
    double m_fineAngle = 0;
    HiddenDrag m_hiddenDrag{*this};
    WheelNotches m_wheelNotches;
};
