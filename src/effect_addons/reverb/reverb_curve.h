#pragma once

#include <span>
#include <vector>

// The envelope of a modelled reverb: how loud it is at each moment. It is the measured envelope of the hall or the
// room, stretched by the parameters.
class AnxReverbCurve {
public:
    enum Kind { Hall, Room };

    explicit AnxReverbCurve(Kind kind); // Begins with the measured envelope.

    // These functions take values of the device.
    void setReverbTime(int value);
    void setInitialDelay(int value);
    void setRoomSize(int value);
    void setDecay(int value);

    float reverbTime() const;             // In milliseconds, like the times below.
    float knee() const { return m_knee; } // The time from the end of the initial delay to the end of the build-up.
    float envelopeAt(float time) const;   // From 0 to 1. The time counts from the end of the initial delay.
    void sampleEnvelope(std::span<float> levels, float interval) const; // One of the samples is exactly at the knee.

private:
    struct Reference;

    static const Reference& referenceOf(Kind kind);
    void updateKnee();
    float decibelsAt(float time) const; // The level of the measured envelope.

    const Reference& m_reference;
    std::vector<float> m_decibels; // the measured envelope, with a level for each millisecond
    int m_timeIndex;
    int m_roomSize;
    int m_decay;
    float m_initialDelay;

    // These convert a time into one of the measured envelope: they scale it before the knee, and scale and move it
    // after the knee.
    float m_knee = 0;
    float m_buildUpScale = 1;
    float m_tailScale = 1;
    float m_tailOffset = 0;
};
