#pragma once

#include <memory>

#include <QLabel>

#include "utilities/film_strip.h"

class CSimpleNotifier;
class ViewHost;
class ZebIMemAPI;
namespace Ui {
class ModeSync;
}

// The small bar at the top: voice or multi mode, and online or offline.
class KV_API ModeSync : public QFrame {
    Q_OBJECT

public:
    explicit ModeSync(ViewHost& window);
    ~ModeSync() override;

    void attach(ZebIMemAPI& memory);

public slots:
    void compareMode(bool on); // covers the bar
    void onlineClicked();
    void onlineChanged(int state);
    void syncCompleted();

private:
    void startSync();
    void showOnlineState();

    ViewHost& m_window;
    const std::unique_ptr<Ui::ModeSync> m_form;
    const FilmStrip m_onlinePictures; // one for each online state, and one for synchronising
    QLabel m_cover;
    ZebIMemAPI* m_memory = nullptr;
    CSimpleNotifier* m_online = nullptr;
    int m_onlineState = 0;
    bool m_synchronising = false;
};
