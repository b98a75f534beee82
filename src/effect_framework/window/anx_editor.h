#pragma once

#include <array>
#include <memory>

#include <QElapsedTimer>
#include <QWidget>

#include "effect_framework/panes/event.h"
#include "effect_framework/window/wrapper.h"
#include "include/memory_interface.h"
#include "memapi/notifiers.h"
#include "widgets/foundation/parked_pointer.h"
#include "widgets/foundation/wheel_notches.h"

class JCanvas;
class JPane;
class ZebIMemAPI;
struct EffectTables;

// The widget around the front panel of an effect. It paints the panel and passes on all input. It carries values
// between the panel and the device, for the sixteen parameters ("slots") of the effect's block.
class KV_API AnxEditor : public QWidget {
    Q_OBJECT

public:
    static constexpr int slotCount = 16;

    AnxEditor();
    ~AnxEditor() override;

    ZebIMemAPI* attachedMemAPI() const { return m_memory; }
    void attachMemAPI(IMemAPI* memory);
    void setParameterNotifier(int slot, CSimpleNotifier* notifier); // The notifier is a child of this widget.
    // Writes a value to the device. All changes of one parameter in the same gesture are one undo step.
    void writeParameter(int slot, int value);

signals:
    void startMeter();
    void stopMeter();

protected slots:
    void startGesture(); // The next change begins a new undo step.
    void parameterChanged(int value, CSimpleNotifier* notifier);
    void meterChanged(int levels); // Each of the two lower bytes is a level.

protected:
    // The constructor of an effect's editor calls createEffect() or useEffect(), and then openPanel().
    JEffect& createEffect(const EffectTables& tables);
    JEffect& useEffect(std::unique_ptr<JEffect> effect); // For an effect with a class of its own.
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
    void continueGesture(); // Is called for the wheel and the keys.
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
    int m_buttons = 0; // the buttons in the last event
    int m_modifiers = 0;

    CSimpleNotifier* m_informed = nullptr;     // the parameter whose information is shown
    IMemAPI::TSingleBaseAddress m_pressedFor;  // the address of the first slot at the press
    IMemAPI::TSingleBaseAddress m_undoAddress; // the address that was last written in this gesture
    unsigned m_undoDeadline = 0;               // until this time, the wheel and the keys continue the gesture
};
