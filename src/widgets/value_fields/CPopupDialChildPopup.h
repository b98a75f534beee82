#pragma once

#include "widgets/value_fields/CDial.h"

class CPopupDial;

// The large knob over a small one.
class CPopupDialChildPopup : public CDial {
public:
    CPopupDialChildPopup(QWidget* window, CPopupDial& owner);

    bool disableAutoHide() override { return true; } // Only its owner shows and hides it.
    void copyParameters(QDataStream& stream, unsigned int extra) override;
    void repaintScreenPrimitive(QPainter& painter) override;

    void setZoom(double zoom); // 0: as large as the small knob, and invisible. 1: full size.
    bool isActiveArea(const QPoint& position) const;

    using CDial::isPointerHidden;
    using CDial::mouseRelease;

protected:
    bool isOnNumber(const QPoint& position) const override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void keyReleaseEvent(QKeyEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void enterEvent(QEnterEvent* event) override;
    void leaveEvent(QEvent* event) override;

private:
    void closeIfOutside(const QMouseEvent& event);

    CPopupDial& m_owner;
    double m_zoom = 0;
};
