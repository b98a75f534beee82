#pragma once

#include "widgets/graphs/CGraphEdit.h"
#include "widgets/graphs/lfo_wave.h"

// Shows what a low frequency oscillator does after a key is pressed. Its wave waits, fades in, holds and fades out; a
// handle stands for each of these times.
class KV_API CCommonLFO : public CGraphEdit {
    Q_OBJECT
    Q_PROPERTY(HANDLEMODE handleCount READ handleCount WRITE setHandleCount)

public:
    enum HANDLEMODE {
        k2Handle = 2, // the oscillator of an element: delay and fade-in
        k3Handle = 3, // the oscillator of a part, as long as its hold time is endless
        k4Handle = 4,
    };
    Q_ENUM(HANDLEMODE)

    explicit CCommonLFO(QWidget* parent = nullptr, const char* name = nullptr);

    HANDLEMODE handleCount() const { return m_handleCount; }
    bool tempoSyncState() const { return m_tempoSyncState; }
    void setHandleCount(HANDLEMODE count);
    void setTempoSyncState(bool sync) { m_tempoSyncState = sync; } // True: changeInterval() has no effect.

public slots:
    void changeWave(int wave);
    void changeInterval(int speed);
    void changePhase(int phase);
    void changePlaymode(int mode); // 1: a single cycle, then its last value.
    void userValues(QList<int>& values);
    void userSlope(int slope);
    void userStep(int choice);
    void changeSpeed(bool tempoSync);
    void changeTempoSpeed(int choice);

protected:
    QList<Source> handleSources() const override;
    void UpdatePoints(PointList& points) override;
    void DrawLines(QPainter& painter, const PointList& points) override;
    void checkHandleValue() override;
    QString createValueText(int point) const override;
    QRect valueTextRect(const GraphPoint& point, const QSize& text) const override;
    QList<CSimpleNotifier*> resetOrder() const override { return notifiers(); }

private:
    void takeTempoSpeed();
    QPolygonF waveLine(const PointList& points) const;
    double strengthAt(int x, const PointList& points) const;

    HANDLEMODE m_handleCount = k4Handle;
    int m_wave = LfoWave::Flat;
    int m_speed = 1;
    int m_phase = 0; // in samples
    int m_playMode = 0;
    LfoWave::UserSteps m_userSteps;
    bool m_tempoSyncState = false;
    int m_tempoSpeed = 0;
};
