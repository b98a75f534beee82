#pragma once

#include <array>

#include <QPixmap>
#include <QTimer>

#include "com/api.h"

class CExpress;

// Lets the frame around a window's start key fade out and in again, once in two seconds. The frame deletes it.
class KV_API StartPulse : public QObject {
public:
    explicit StartPulse(CExpress& frame);

private:
    void showNext();

    CExpress& m_frame;
    std::array<QPixmap, 11> m_pictures; // from invisible to the whole frame
    int m_step = 0;
    QTimer m_timer;
};
