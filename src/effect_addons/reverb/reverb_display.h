#pragma once

#include "effect_framework/panes/picture.h"

// Shows the name and the value of the slider that the user has moved last. After a moment the title comes back.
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

    const int m_titleLabel; // the title's index in the picture of labels
    int m_shown = noTag;
    bool m_moved = false; // a slider has moved since the last onIdle()
    unsigned m_movedAt = 0;
};
