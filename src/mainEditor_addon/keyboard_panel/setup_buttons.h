#pragma once

#include <array>

#include <QObject>

class COnOffButton;
class CSimpleNotifier;
class InformationPane;
class ZebIMemAPI;
namespace Ui {
class Keyboard;
}

// The buttons that switch the device's quick set-ups and audio set-ups. They show which one is on, and the buttons of
// quick set-ups bear the names that the user gave them.
class SetupButtons : public QObject {
public:
    SetupButtons(const Ui::Keyboard& form, InformationPane* information);

    void setMemAPI(ZebIMemAPI& memory);

private:
    static constexpr int Count = 3; // of each kind

    struct Row {
        std::array<COnOffButton*, Count> buttons;
        CSimpleNotifier* selected; // 0 for none
    };
    struct QuickSetup {
        QObject* values; // owns the notifiers below
        CSimpleNotifier* name;
        std::array<CSimpleNotifier*, 4> settings;
    };

    QuickSetup watchQuickSetup(int number);
    void onlineChanged(int state);
    void showSelection();
    void showQuickSetup(int number);

    InformationPane* const m_information; // may be null
    ZebIMemAPI* m_memory = nullptr;
    bool m_isOnline = false;
    CSimpleNotifier* m_online;
    Row m_quick;
    Row m_audio;
    std::array<QuickSetup, Count> m_quickSetups;
};
