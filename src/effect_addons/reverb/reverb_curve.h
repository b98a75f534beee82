#pragma once

#include <span>
#include <vector>

// How loud the modelled reverbs are from moment to moment: the measured envelope of the hall or the room, stretched by
// the parameters.
class AnxReverbCurve {
public:
    enum Kind { Hall, Room };

    explicit AnxReverbCurve(Kind kind); // as it was measured

    // All of these take values of the device.
    void setReverbTime(int value);
    void setInitialDelay(int value);
    void setRoomSize(int value);
    void setDecay(int value);

    float reverbTime() const;             // in milliseconds, as the next ones
    float knee() const { return m_knee; } // where the build-up ends, after the initial delay
    float envelopeAt(float time) const;   // from 0 to 1; the time counts from the end of the initial delay
    void sampleEnvelope(std::span<float> levels, float interval) const; // one of them falls on the knee

private:
    struct Reference;

    static const Reference& referenceOf(Kind kind);
    void updateKnee();
    float decibelsAt(float time) const; // of the measured envelope

    const Reference& m_reference;
    std::vector<float> m_decibels; // one for each millisecond
    int m_timeIndex;
    int m_roomSize;
    int m_decay;
    float m_initialDelay;

    // How a time becomes one of the measured envelope: scaled before the knee, scaled and moved after it.
    float m_knee = 0;
    float m_buildUpScale = 1;
    float m_tailScale = 1;
    float m_tailOffset = 0;
};
