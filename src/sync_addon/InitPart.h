#pragma once

#include <array>
#include <memory>

#include "sync_addon/kept_selection.h"
#include "widgets/foundation/modal_window.h"
#include "widgets/keyboard/note_player.h"

class CSimpleNotifier;
namespace Ui {
class initPart;
}

struct PartSelection {
    bool common = true;
    bool wave = true;
    std::array<bool, 8> elements{};
    std::array<bool, 73> drumKeys{};
};

// Gives the voice of the current part, or some of its elements or drum keys, their initial values.
class KV_API InitPart : public ModalWindow {
    Q_OBJECT

public:
    explicit InitPart(IClientServices* services, KeptSelection<PartSelection> kept);
    ~InitPart() override;

public slots:
    void accept();
    void allClicked() { chooseAll(true); }
    void clearClicked() { chooseAll(false); }
    void buttonChanged();
    void keyboardOn(int note, int velocity);
    void keyboardOff(int note, int velocity) { m_player.release(note, velocity); }

protected:
    void attach() override;
    void leave() override;
    void showEvent(QShowEvent* event) override;

private:
    void chooseAll(bool on);
    void choose(const PartSelection& selection);
    PartSelection selection() const;

    const std::unique_ptr<Ui::initPart> m_form;
    const KeptSelection<PartSelection> m_kept;
    NotePlayer m_player;
    CSimpleNotifier* m_voiceType = nullptr; // set when the window is shown, like m_shownType
    int m_shownType = 0;
};
