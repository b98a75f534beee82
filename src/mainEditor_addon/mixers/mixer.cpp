#include "mainEditor_addon/mixers/mixer.h"

#include "mainEditor_addon/shell/main_window.h"

namespace {

// Until each kind has its class.
class EmptyMixer : public Mixer {
public:
    using Mixer::Mixer;
    explicit EmptyMixer(MainEditorIEditorExtensions& window) : Mixer(window) {}
    void attach(ZebIMemAPI&) override {}
    void setMultiCommon() override {}
    void setPart(int) override {}
    void setFocusSelect() override {}
    void stretch(bool) override {}
    void multiCompareMode(bool) override {}
};

} // namespace

Mixer::Mixer(MainEditorIEditorExtensions& window) : QFrame(&window), m_window(window)
{
    hide();
}

Mixer* Mixer::create(Kind, Form, MainEditorIEditorExtensions& window)
{
    return new EmptyMixer(window);
}
