/*
 * Joins the diagram, the parameter panels and the selector buttons into the common part of the
 * effect pages. Dials feed the diagram through signals; offerEffect ties a selector to a panel,
 * and effectSelect brings that panel to the front. setMemAPI has to come before bindToPart, which
 * works through memAPI.
 */
#include "mainEditor_addon/effect_pages/EffectSuperClass.h"

#include <algorithm>

#include "mainEditor_addon/effect_pages/EffectConnection.h"
#include "mainEditor_addon/effect_pages/EffectParamPanels.h"
#include "mainEditor_addon/foundation/effect_types.h"
#include "mainEditor_addon/foundation/view_host.h"
#include "memapi/editor_interface.h"

#include "ui_EffectSuperClass.h"

namespace {

// In the page's coordinates. The diagram gives itself 502 by 94 pixels, so it reaches to x 509 and
// y 334.
constexpr QPoint connectionPlace(7, 240);

} // namespace

EffectSuperClass::EffectSuperClass(ViewHost* window)
    : CPartEditor(window), m_ui(std::make_unique<Ui::EffectSuperClass>()), m_connection(new EffectConnection(this)),
      m_chorusPanel(new EffectParamChorus), m_reverbPanel(new EffectParamReverb)
{
    // Must come first: the lines below all work on widgets that the form creates.
    m_ui->setupUi(this);
    m_connection->move(connectionPlace);
    feedConnection();
    connect(m_ui->chorusCategory, &CLabelDisplay::clicked, this, [this] { m_ui->chorusType->openConfirm(); });
    connect(m_ui->reverbCategory, &CLabelDisplay::clicked, this, [this] { m_ui->reverbType->openConfirm(); });
    offerEffect(EffectSelect::Chorus, *m_ui->selectChorus, *m_chorusPanel);
    offerEffect(EffectSelect::Reverb, *m_ui->selectReverb, *m_reverbPanel);
    // Lights the first choice by hand, as no call of effectSelect does it here.
    m_ui->selectChorus->setCurrentImage(1);
    for (const auto* partSwitch : m_ui->insertionEffectSwFrame->findChildren<COnOffButton*>())
        explainRefusal(*partSwitch);
}

EffectSuperClass::~EffectSuperClass() = default;

void EffectSuperClass::feedConnection()
{
    const auto feed = [this](const CPopupDial* dial, void (EffectConnection::*slot)(int)) {
        // The connection hangs on the dial and not on its address, so a page that gives a send
        // dial another address still feeds the diagram.
        connect(dial, &CDial::memoryAPIValueChange, m_connection, slot);
    };
    feed(m_ui->dialChorusSend, &EffectConnection::setSendChorus);
    feed(m_ui->dialChorusPan, &EffectConnection::setChorusPan);
    feed(m_ui->dialChorusReturn, &EffectConnection::setChorusReturn);
    feed(m_ui->dialChorusSendToReverb, &EffectConnection::setChorusToReverb);
    feed(m_ui->dialReverbSend, &EffectConnection::setSendReverb);
    feed(m_ui->dialReverbPan, &EffectConnection::setReverbPan);
    feed(m_ui->dialReverbReturn, &EffectConnection::setReverbReturn);
}

void EffectSuperClass::offerEffect(EffectSelect effect, COnOffButton& selector, QWidget& parameters)
{
    liftToPage(selector);
    connect(&selector, &QAbstractButton::pressed, this, [this, effect] { effectSelect(effect); });
    // Several effects may share one panel. indexOf gives -1 for a panel that is not in the stack
    // yet, so a second offer does not add it again.
    if (m_ui->stackEffectParam->indexOf(&parameters) < 0)
        m_ui->stackEffectParam->addWidget(&parameters);
    m_offers.append({effect, &selector, &parameters});
}

// Tells why a switch goes off again at once: only half of the parts can have insertion effects.
void EffectSuperClass::explainRefusal(const COnOffButton& partSwitch)
{
    // The argument is the state at the moment of the signal, isChecked the state now. They differ
    // if the switch went off again while the signal was still being delivered; an ordinary
    // switching on or off shows no message.
    connect(&partSwitch, &QAbstractButton::toggled, this, [this, &partSwitch](bool on) {
        if (on && !partSwitch.isChecked() && mainWindow)
            mainWindow->showInfoMessage(
                tr("Only 8 parts can have insertion effects.\nSwitch them off for another part first."));
    });
}

// Makes the widget a child of the page itself, so that it can lie above the page's cover.
void EffectSuperClass::liftToPage(QWidget& widget)
{
    // Place and hidden state must be read first, because setParent hides the widget and moves it
    // to the new parent's corner. isHidden is asked rather than isVisible, which is false for
    // every child while the page itself is not shown.
    const QPoint place = widget.mapTo(this, QPoint());
    const bool hidden = widget.isHidden();
    widget.setParent(this);
    widget.move(place);
    widget.setVisible(!hidden);
}

void EffectSuperClass::setMemAPI(IMemAPI* memory)
{
    // The base class goes first, since the next line already uses memAPI.
    CPartEditor::setMemAPI(memory);
    memAPI->assignEditContext(m_ui->upperRightBackground, -1, -1, -1);
    fillEffectTypeLabels(m_ui->chorusType, memory, 0);
    fillEffectTypeLabels(m_ui->reverbType, memory, 0);
    m_chorusPanel->attachMemAPI(memory);
    m_reverbPanel->attachMemAPI(memory);
}

void EffectSuperClass::bindToPart(int newPart, std::initializer_list<QObject*> controls)
{
    // Must come before the loop and the diagram, which read the member part and not newPart.
    setPartOnly(newPart);
    for (QObject* control : controls)
        memAPI->assignPartContext(control, part);
    bound = true;
    m_connection->setPartIndex(part);
}

void EffectSuperClass::showVoiceStyle()
{
    m_chorusPanel->setVoiceStyle(voiceMode());
    m_reverbPanel->setVoiceStyle(voiceMode());
}

void EffectSuperClass::effectSelect(EffectSelect effect)
{
    const auto chosen = std::ranges::find(m_offers, effect, &Offer::effect);
    // An effect that was never offered is ignored, and the current choice stays.
    if (effect == m_selected || chosen == m_offers.end())
        return;
    m_selected = effect;
    const CEditorUpdateLock lock(*this);
    for (const Offer& offer : m_offers)
        offer.selector->setCurrentImage(offer.effect == effect ? 1 : 0);
    m_ui->stackEffectParam->setCurrentWidget(chosen->parameters);
    renewCover(); // the cover must lie on the new controls, too
}

void EffectSuperClass::cover(bool on)
{
    CPartEditor::cover(on);
    for (const Offer& offer : m_offers) {
        // The base class has to place its cover first; raising the selectors earlier would leave
        // them beneath it. Raising works only among children of the same parent, which is why
        // offerEffect lifts them to the page.
        offer.selector->raise();
        installEventFilterInRect(keyBlock, *offer.selector, false);
    }
}
