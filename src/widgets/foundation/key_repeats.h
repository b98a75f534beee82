#pragma once

#include <QKeyEvent>

// Tells whether a key was pressed, or only repeats because it is held. The toolkit doesn't mark all repeats: some come
// as a release and a press in the same moment.
class KeyRepeats {
public:
    void noteRelease(const QKeyEvent& release)
    {
        m_key = release.key();
        m_time = release.timestamp();
    }

    bool isRepeat(const QKeyEvent& press) const
    {
        const bool hasTime = press.timestamp() != 0; // false: the event is not from a keyboard
        return press.isAutoRepeat() || (hasTime && press.timestamp() == m_time && press.key() == m_key);
    }

private:
    int m_key = 0;
    quint64 m_time = 0;
};
