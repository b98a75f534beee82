#pragma once

#include <QStringList>

#include "mainEditor_addon/page_base/CEditor.h"

// A page whose controls follow a part. The part is set after the memory interface.
class KV_API CPartEditor : public CEditor {
    Q_OBJECT

public:
    using CEditor::CEditor;

    void setMemAPI(IMemAPI* memory) override { attach(memory); }

    virtual void setPart(int part);
    virtual void setPartOnly(int part); // doesn't bind the controls
    void setDrumVoice(bool drum);       // says whether the part plays a drum voice
    virtual bool isBoundTo(int otherPart, int) const { return bound && part == otherPart; }

    // Named addresses that copying the page leaves out, and those that pasting leaves out when the page was
    // copied in the other mode.
    virtual QStringList copyExclusions() const { return {}; }
    virtual QStringList pasteExclusions() const { return {}; }

public slots:
    virtual void updateVoiceType() {}

protected:
    void renewCover(); // covers a covered page again; call it when its controls may have changed

    int part = 0;                // the part that the page shows
    bool showsDrumVoice = false; // the controls are those of a drum voice
    bool bound = false;          // the controls follow the part
};
