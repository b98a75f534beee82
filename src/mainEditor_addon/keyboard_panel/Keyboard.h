#pragma once

#include "widgets/foundation/CBgFrame.h"

class MainEditorIEditorExtensions;
class ZebIMemAPI;

// The panel at the bottom: a keyboard that plays the device, and the knobs that belong at hand.
class KV_API Keyboard : public CBgFrame {
    Q_OBJECT

public:
    explicit Keyboard(QWidget* parent, MainEditorIEditorExtensions* window = nullptr);
    ~Keyboard() override;

    void setMemAPI(ZebIMemAPI& memory);

    // Notes from the device, for the keys to show.
    void receiveNoteOn(int channel, int note, int velocity);
    void receiveNoteOff(int channel, int note, int velocity);
    void allNoteOff();
    bool isMidiMonitorOn() const;
    void setMidiMonitorOn(bool on);

    bool canInitializeDrumKey(const QPoint& globalPosition);
    void initializeDrumKey();
    void initializeDrumKeyWithWave();

public slots:
    void setPart(int part);
    void voiceMode(bool on);
    void compareMode(bool on);
    void phraseLibraryOpen(bool open);
};
