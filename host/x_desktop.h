#pragma once

#include <optional>

#include <QSize>

// What the X server tells about the desktop. Qt knows this too, but only after it has started, and the windows' scale
// must be known before.
struct XDesktop {
    QSize workArea; // of the primary screen, without panels, in pixels
    double dpi = 96;
};

// Nothing if no X server answers.
std::optional<XDesktop> askXServer();
