/*
 * The inputs of the diagram are slots that take plain integers, so that signals of dials and
 * selectors can be connected to them directly. They lead to a few shared setters, which store the
 * value and redraw. The state is kept for all modes at once, so a change of mode shows values that
 * arrived earlier.
 */
#pragma once

#include <array>

#include "widgets/foundation/CBgFrame.h"

// Shows which way the sound takes through the effects, and how much of it. The effect pages feed it with the
// values of the device; what lies outside a value's range changes nothing.
class KV_API EffectConnection : public CBgFrame {
    Q_OBJECT

public:
    // The values are fixed because setDiagramMode takes a plain integer. A number without a name
    // here, such as 3, has no case in painting and would get only the shared knobs.
    enum DiagramMode { Multi = 0, NormalVoice = 1, DrumVoice = 2, AudioInput = 5 };

    explicit EffectConnection(QWidget* parent = nullptr);

    void setDiagramMode(int mode);
    void setPartIndex(int part);

    void repaintScreenPrimitive(QPainter& painter) override;

public slots:
    void setElementSw(int element, bool on);
    // A signal that carries only a route cannot say which element it means, hence one slot for
    // each. The slots count from 1 and the index from 0: setElementOut3 changes m_elements[2].
    void setElementOut1(int route) { setElementOut(0, route); }
    void setElementOut2(int route) { setElementOut(1, route); }
    void setElementOut3(int route) { setElementOut(2, route); }
    void setElementOut4(int route) { setElementOut(3, route); }
    void setElementOut5(int route) { setElementOut(4, route); }
    void setElementOut6(int route) { setElementOut(5, route); }
    void setElementOut7(int route) { setElementOut(6, route); }
    void setElementOut8(int route) { setElementOut(7, route); }
    void setElementOut(int element, int route); // 0 passes the insertion effects by, 1 goes to A, 2 to B
    void setDrumKeySw(bool on);
    void setDrumKeyName(const QString& name);
    void setDrumKeyOut(int route);
    void setInsertionEffectSw(bool on);
    void setEffectConnection(int type); // 0 parallel, 1 A to B, 2 B to A
    void setDrumKeySendChorus(int level) { setLevel(DrumKeySendChorus, level); }
    void setDrumKeySendReverb(int level) { setLevel(DrumKeySendReverb, level); }
    void setInsEfSendChorus(int level) { setLevel(InsEfSendChorus, level); }
    void setInsEfSendReverb(int level) { setLevel(InsEfSendReverb, level); }
    void setSendChorus(int level) { setLevel(SendChorus, level); }
    void setSendReverb(int level) { setLevel(SendReverb, level); }
    void setChorusToReverb(int level) { setLevel(ChorusToReverb, level); }
    void setChorusPan(int pan) { setLevel(ChorusPan, pan); }
    void setReverbPan(int pan) { setLevel(ReverbPan, pan); }
    void setChorusReturn(int level) { setLevel(ChorusReturn, level); }
    void setReverbReturn(int level) { setLevel(ReverbReturn, level); }

private:
    // The names are indexes of m_levels. LevelCount must stay last, since it gives the array its
    // size, now 11.
    enum Level {
        DrumKeySendChorus,
        DrumKeySendReverb,
        InsEfSendChorus,
        InsEfSendReverb,
        SendChorus,
        SendReverb,
        ChorusToReverb,
        ChorusPan,
        ReverbPan,
        ChorusReturn,
        ReverbReturn,
        LevelCount
    };
    // The two fields are independent: a source that is off keeps its route and shows it with an
    // "off" arrow.
    struct Source { // an element, or the selected drum key
        bool on = false;
        int route = 0;
    };

    void setLevel(Level which, int value);
    void setRoute(Source& source, int route);
    static void drawSource(QPainter& painter, const Source& source, const QPoint& lamp, const QPoint& arrow);
    void drawInsertionEffects(QPainter& painter) const;
    void drawDrumKeyName(QPainter& painter) const;
    void drawKnob(QPainter& painter, Level which, const QPoint& place) const;

    int m_diagramMode = Multi;
    // Counts from 0, and matters only for the picture of connection type 3.
    int m_partIndex = 0;
    std::array<Source, 8> m_elements;
    Source m_drumKey;
    QString m_drumKeyName;
    bool m_insertionEffectSw = false;
    int m_effectConnection = 0;
    // The braces set all levels to 0; the constructor then centres the two pans.
    std::array<int, LevelCount> m_levels{};
};
