#pragma once

#include <optional>

#include <QSize>
#include <QString>

// The editor's windows are drawings of a fixed size with small print, so they are magnified as far as the
// screen allows, in steps at which they stay sharp.

// The main window's inside, unmagnified.
constexpr QSize editorSize{1014, 679};

// The largest scale at which the main window with its frame fits the work area, which is given in the
// screen's own pixels. The desktop's resolution in dots per inch tells how thick it draws frames.
double largestFittingScale(QSize workArea, double desktopDpi);

// The scale that the text names, if it is one that the program offers.
std::optional<double> scaleFromText(const QString& text);
