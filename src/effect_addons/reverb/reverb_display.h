#pragma once

#include "effect_framework/panes/picture.h"

// Shows the name and the value of the slider that people moved last, and after a moment the title again.
class JANX_ReverbDisplay : public JBitmapPicture {
public:
    JANX_ReverbDisplay(JGuiEditor& editor, int titleLabel);

    void showParameter(int tag);
    int shownParameter() const { return m_shown; } // noTag: the title
    void setValueByTag(int tag, float value) override;

protected:
    void drawEnabled(JCanvas& canvas) override;
    void onIdle(const JEvent& event) override;

private:
    void drawValue(JCanvas& canvas) const;

    const int m_titleLabel; // in the picture of labels, from the top
    int m_shown = noTag;
    bool m_moved = false; // since the last idle
    unsigned m_movedAt = 0;
};
