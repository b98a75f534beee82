#pragma once

#include <memory>

#include "mainEditor_addon/page_base/CPartEditor.h"

class COnOffButton;
class EffectConnection;
class EffectParamChorus;
class EffectParamReverb;
namespace Ui {
class EffectSuperClass;
}

// The effects whose parameters a page can show. Projects keep the numbers.
enum class EffectSelect { InsertionA, InsertionB, Chorus, Reverb };

// What the effect pages share: the chorus and the reverb, a diagram of the sound's way, and below it the parameters of
// the selected effect. The user selects an effect by its title bar, or by going to one of its controls.
class KV_API EffectSuperClass : public CPartEditor {
    Q_OBJECT

public:
    ~EffectSuperClass() override;

    void setMemAPI(IMemAPI* memory) override;
    void cover(bool on) override; // the effects can still be selected

    EffectSelect selectedEffect() const { return m_selected; }
    virtual void effectSelect(EffectSelect effect); // does nothing if the page lacks the effect

protected:
    explicit EffectSuperClass(ViewHost* window);

    // Lets the user select one more effect. The page takes over the panel with its parameters; several effects can
    // share one panel.
    void offerEffect(EffectSelect effect, COnOffButton& selector, QWidget& parameters);

    // Deletes controls of the common form that the page does not need.
    static void discard(const QObjectList& controls) { qDeleteAll(controls); }
    void showVoiceStyle(); // gives the parameters of the chorus and the reverb the mode's look
    void bindToPart(int part, std::initializer_list<QObject*> controls);

    const std::unique_ptr<Ui::EffectSuperClass> m_ui;
    EffectConnection* const m_connection;

private:
    struct Offer {
        EffectSelect effect;
        COnOffButton* selector;
        QWidget* parameters;
    };

    void feedConnection();
    void explainRefusal(const COnOffButton& partSwitch);
    void liftToPage(QWidget& widget);

    EffectParamChorus* const m_chorusPanel;
    EffectParamReverb* const m_reverbPanel;
    QList<Offer> m_offers;
    EffectSelect m_selected = EffectSelect::Chorus;
};
