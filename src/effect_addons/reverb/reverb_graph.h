#pragma once

#include "effect_addons/reverb/reverb_curve.h"
#include "effect_framework/drawing/draw_parts.h"
#include "effect_framework/panes/picture.h"

// Shows four seconds of the reverb's envelope with lamps. It follows all parameters that change the envelope.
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
