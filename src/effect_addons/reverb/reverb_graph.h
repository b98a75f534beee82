#pragma once

#include "effect_addons/reverb/reverb_curve.h"
#include "effect_framework/drawing/draw_parts.h"
#include "effect_framework/panes/picture.h"

// Four seconds of the reverb's envelope, in lamps. It follows all parameters that change it.
class JANX_ReverbGraph : public JBitmapPicture {
public:
    JANX_ReverbGraph(JGuiEditor& editor, AnxReverbCurve::Kind kind);

    void setValueByTag(int tag, float value) override;

protected:
    void drawEnabled(JCanvas& canvas) override;

private:
    const JBitmap* m_lamp;
    AnxReverbCurve m_curve;
};
