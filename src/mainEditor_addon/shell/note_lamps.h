#pragma once

#include <array>
#include <optional>

#include <QObject>

class Selection;
class ZebIMemAPI;
struct Views;

// Notes from the device light the lamps of the parts that hear them, and the keys of the part that is selected.
class NoteLamps : public QObject {
public:
    NoteLamps(const Selection& selection, const Views& views);
    ~NoteLamps() override;

    void setMemAPI(ZebIMemAPI& memory);
    void setMonitor(bool on); // off: no more lamps are lit
    void clear();

private:
    int soundingParts() const;
    bool hears(int part, int channel) const;
    void showPartNote(int part, bool on);
    void noteOn(int channel, int note, int velocity);
    void noteOff(int channel, int note, int velocity);
    void clearParts();

    const Selection& m_selection;
    const Views& m_views;
    ZebIMemAPI* m_memory = nullptr;
    std::array<QList<int>, 16> m_litParts; // by the channels of the notes that are held
    std::array<std::optional<int>, 88> m_litKeys;
};
