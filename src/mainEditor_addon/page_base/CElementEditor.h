#pragma once

#include "mainEditor_addon/page_base/CPartEditor.h"

// A page whose controls follow an element of a part, or a key of a drum voice.
class KV_API CElementEditor : public CPartEditor {
    Q_OBJECT

public:
    using CPartEditor::CPartEditor;

    void setPart(int part) override { setPartElement(part, element); }
    virtual void setPartElement(int part, int element);
    bool isBoundTo(int otherPart, int otherElement) const override
    {
        return CPartEditor::isBoundTo(otherPart, otherElement) && element == otherElement;
    }

protected:
    int element = 0;
};
