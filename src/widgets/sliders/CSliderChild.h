#pragma once

#include "widgets/sliders/CFader.h"

// One of several knobs on a common way. It is never seen: its parent draws it and hands it the events.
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
    void mouseMoveEvent(QMouseEvent* event) override { CSlider::mouseMoveEvent(event); } // the parent shows information

protected:
    QWidget& shownWidget() override { return *parentWidget(); }
};
