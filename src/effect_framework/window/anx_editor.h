#pragma once

#include <array>
#include <memory>

#include <QElapsedTimer>
#include <QWidget>

#include "effect_framework/panes/event.h"
#include "effect_framework/window/wrapper.h"
#include "include/memory_interface.h"
#include "widgets/foundation/parked_pointer.h"
#include "widgets/foundation/wheel_notches.h"

class CSimpleNotifier;
class JCanvas;
class JPane;
class ZebIMemAPI;
struct EffectTables;

// The widget around the front panel of an effect. It paints the panel, hands it all input, and carries the values of
// the sixteen parameters of the effect's block, the slots, between the panel and the device.
class KV_API AnxEditor : public QWidget {
    Q_OBJECT

public:
    static constexpr int slotCount = 16;

    AnxEditor();
    ~AnxEditor() override;

    ZebIMemAPI* attachedMemAPI() const { return m_memory; }
    void attachMemAPI(IMemAPI* memory);
    void setParameterNotifier(int slot, CSimpleNotifier* notifier); // a child of the widget
    // What people do at one go with one parameter is one undo step.
    void writeParameter(int slot, int value);

signals:
    void startMeter();
    void stopMeter();

protected slots:
    void startGesture(); // what is changed from now on can be undone by itself
    void parameterChanged(int value, CSimpleNotifier* notifier);
    void meterChanged(int levels); // one in each of the two lower bytes

protected:
    // The constructor of an effect's editor calls these one after the other.
    JEffect& createEffect(const EffectTables& tables);
    JEffect& useEffect(std::unique_ptr<JEffect> effect); // in its place, one with a class of its own
    void openPanel(std::unique_ptr<JGuiEditor> panel);

    JEditorWrapper& wrapper() { return m_wrapper; }
    JGuiEditor& panel() const { return *m_wrapper.guiEditor(); }

    virtual void notifierValueChanged(int slot, int value);
    virtual float meterLevelToNormalised(int level) const { return static_cast<float>(level) / 127; }

    void showEvent(QShowEvent* event) override;
    void hideEvent(QHideEvent* event) override;
    void timerEvent(QTimerEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void keyReleaseEvent(QKeyEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;

private:
    unsigned now() const { return static_cast<unsigned>(m_clock.elapsed()); }
    JEvent eventAt(const QPointF& position, Qt::KeyboardModifiers modifiers);
    JEvent eventOf(const QMouseEvent& event);
    JEvent eventAtPointer();
    void takeDragModes();
    bool resetToDefault(const JEvent& press);
    void continueGesture(); // with the wheel or the keys
    void letGoOfOtherPart();
    void redrawIfNeeded();
    int slotOf(const JPane* pane) const;
    void updateInformation();

    JZebWrapper m_wrapper;
    std::unique_ptr<JCanvas> m_canvas;
    ZebIMemAPI* m_memory = nullptr;
    std::array<CSimpleNotifier*, slotCount> m_notifiers{};

    QElapsedTimer m_clock;
    int m_idleTimer = 0;
    ParkedPointer m_parkedPointer;
    JZebEventImp m_pointer;
    WheelNotches m_wheelNotches;
    int m_buttons = 0; // as the last event told them
    int m_modifiers = 0;

    CSimpleNotifier* m_informed = nullptr;     // whose information is shown
    IMemAPI::TSingleBaseAddress m_pressedFor;  // of the first slot
    IMemAPI::TSingleBaseAddress m_undoAddress; // last written in this gesture
    unsigned m_undoDeadline = 0;               // until which the wheel and the keys continue it
};
