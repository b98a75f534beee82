#pragma once

#include "widgets/sliders/CFader.h"

// One of several knobs on a common way. The widget itself is always hidden: its parent draws the knob and passes the
// events on.
class KV_API CSliderChild : public CFader {
public:
    explicit CSliderChild(QWidget* parent) : CFader(parent) { hide(); }

    bool disableAutoHide() override { return true; }

    using CFader::endDrag;
    using CFader::focusOutEvent;
    using CFader::keyPressEvent;
    using CFader::keyReleaseEvent;
    using CFader::mousePressEvent;
    using CFader::mouseReleaseEvent;
    using CFader::wheelEvent;
    // The parent shows the information.
    void mouseMoveEvent(QMouseEvent* event) override { CSlider::mouseMoveEvent(event); }

protected:
    QWidget& shownWidget() override { return *parentWidget(); }
};
