#pragma once

#include "canvas.h"

// The parts of the lists in the libraries. The program draws the rows itself, on a dark window.
namespace control {

// The icon of a folder; lit while the chosen entry is in it.
void folder(Canvas& c, const QRectF& r, bool open, bool lit);
// A star that marks a favourite; on the current row it is brighter.
void favourite(Canvas& c, const QRectF& r, bool on, bool current);
// Opens all folders (plus) or closes them.
void foldKey(Canvas& c, const QRectF& r, bool plus, bool pressed);

// The dark track of a scroll bar.
QRectF scrollTrack(const QRectF& bar);
// A key with one arrow for a row, or with two for a folder; it covers the end of the track.
void scrollKey(Canvas& c, const QRectF& r, bool up, int arrows, bool pressed);
// A part of the handle, which the program puts together: "upper", "lower", "centre" or "gap".
void scrollHandle(Canvas& c, const QRectF& r, const QString& part);

} // namespace control
