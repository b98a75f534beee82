/*
 * Works out the rectangles of the piano's keys from the key sizes and the note range, and finds
 * the key at a point. Both go through keyOf(), so they share one geometry. Notes outside the range
 * get null rectangles, which contain no point.
 */
#include "widgets/keyboard/CKeyboard.h"

#include <algorithm>

// Where the keys lie.

namespace {

constexpr int NotesPerOctave = 12;
constexpr int WhiteKeysPerOctave = 7;

int keyCode(int note)
{
    return note % NotesPerOctave;
}

bool isBlackKey(int note)
{
    const int code = keyCode(note);
    return code == 1 || code == 3 || code == 6 || code == 8 || code == 10;
}

// Counted from C. A black key has the number of the white one at its left.
int whiteKeyNumber(int note)
{
    const int code = keyCode(note);
    // No black key lies between E and F, so codes from F on move up by one: F (5) gives 6 / 2 = 3.
    return (code > 4 ? code + 1 : code) / 2;
}

} // namespace

int CKeyboard::hiddenWhiteKeys() const
{
    return whiteKeyNumber(m_noteNumMin);
}

CKeyboard::Key CKeyboard::keyOf(int note) const
{
    if (!checkNoteRange(note))
        return {};
    const int code = keyCode(note);
    const int half = m_blackKeySize.width() / 2;
    const int octave = note / NotesPerOctave - m_noteNumMin / NotesPerOctave;
    // With white keys 20 wide, octaves 140 wide and 21 (A) as the first note, 24 (C) begins at 140
    // + (0 - 5) * 20 = 40, after A and B.
    const int left = octave * m_octaveWidth + (whiteKeyNumber(note) - hiddenWhiteKeys()) * m_whiteKeySize.width();
    if (isBlackKey(note))
        return {{QPoint(left + m_whiteKeySize.width() - (note == m_noteNumMin ? 0 : half), 0), m_blackKeySize}, {}};

    const bool reachesLeft = code == 0 || code == 5 || note == m_noteNumMin;
    const bool reachesRight = code == 4 || code == 11 || (note == m_noteNumMax && note != m_noteNumMin);
    const QRect whole(QPoint(left, 0), m_whiteKeySize);
    return {whole.adjusted(reachesLeft ? 0 : half - 1, 0, reachesRight ? 0 : 1 - half, 0)
                .intersected({left, 0, whole.width(), m_blackKeySize.height()}),
            whole.adjusted(0, m_blackKeySize.height(), 0, 0)};
}

bool CKeyboard::getKeyRectangles(int note, QRect& upper, QRect& lower) const
{
    const Key key = keyOf(note);
    upper = key.upper;
    lower = key.lower;
    return checkNoteRange(note);
}

int CKeyboard::getKeyFromPos(const QPoint& position) const
{
    if (m_whiteKeySize.width() <= 0)
        return -1;
    // This counts white keys where keyOf() uses the octave width, so an octave must be as wide as
    // seven white keys.
    const int octave = (position.x() / m_whiteKeySize.width() + hiddenWhiteKeys()) / WhiteKeysPerOctave
                       + m_noteNumMin / NotesPerOctave;
    for (int note = octave * NotesPerOctave; note < (octave + 1) * NotesPerOctave; ++note) {
        const Key key = keyOf(note);
        if (key.upper.contains(position) || key.lower.contains(position))
            return note;
    }
    return -1;
}

int CKeyboard::getKeyFromPosCalcWidthArea(const QPoint& position) const
{
    // The inner max() keeps the upper bound from falling below 0, which std::clamp() doesn't
    // allow.
    return getKeyFromPos({position.x(), std::clamp(position.y(), 0, std::max(m_whiteKeySize.height() - 1, 0))});
}
