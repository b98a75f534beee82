#pragma once

#include <array>
#include <memory>

#include "mainEditor_addon/foundation/widget_filters.h"
#include "mainEditor_addon/page_base/captioned_frame.h"
#include "mainEditor_addon/page_base/external_tempo.h"
#include "widgets/keyboard/note_player.h"

class ViewHost;
class QLabel;
class Selection;
class SetupButtons;
class ZebIMemAPI;
namespace Ui {
class Keyboard;
}

// The panel at the bottom: a keyboard that plays the device, and the knobs that belong at hand.
class KV_API Keyboard : public CaptionedFrame {
    Q_OBJECT

public:
    Keyboard(QWidget* parent, const Selection& selection, ViewHost* window = nullptr);
    ~Keyboard() override;

    void setMemAPI(ZebIMemAPI& memory);

    // Notes from the device, for the keys to show.
    void receiveNoteOn(int channel, int note, int velocity);
    void receiveNoteOff(int channel, int note, int velocity);
    void allNoteOff();
    bool isMidiMonitorOn() const;
    void setMidiMonitorOn(bool on);

    // Selects the drum key at this place, so that it can be initialised. False: there is none, and nothing changes.
    bool canInitializeDrumKey(const QPoint& globalPosition);
    void initializeDrumKey() { initializeSelectedDrumKey(false); }
    void initializeDrumKeyWithWave() { initializeSelectedDrumKey(true); }

public slots:
    void setPart(int part);
    void voiceMode(bool on);
    void compareMode(bool on);
    void phraseLibraryOpen(bool open);

protected:
    void showEvent(QShowEvent* event) override;
    void hideEvent(QHideEvent* event) override;

private:
    void watchControllerSets();
    void keyboardOn(int note, int velocity);
    void endNotes();
    void selectFunction(int function);
    void updateVoiceType();
    bool showsDrumKeys() const; // what the keys show now; updateVoiceType() adapts them to the part's voice
    void updateVisibility();
    void updateAuditionPhrase(int number);
    void changeMidiMonitorSwitch(bool on);
    void initializeSelectedDrumKey(bool withWave);

    const Selection& m_selection;
    ViewHost* const m_window; // may be null
    ZebIMemAPI* m_memory = nullptr;
    std::unique_ptr<Ui::Keyboard> m_form;
    std::unique_ptr<SetupButtons> m_setupButtons;
    NotePlayer m_player;
    QObject* m_drumKeyMenu = nullptr;
    std::array<QLabel*, 2> m_compareCovers;
    KeyBlock m_keyBlock;

    const ExternalTempo m_externalTempo{this, &Keyboard::updateVisibility};
    CSimpleNotifier* m_online;
    CSimpleNotifier* m_outputSelect;
    CSimpleNotifier* m_voiceChange; // not 0 while the part gets another voice
    CSimpleNotifier* m_voiceChannel;
    CSimpleNotifier* m_partChannel;
};
