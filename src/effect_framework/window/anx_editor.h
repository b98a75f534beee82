#pragma once

#include <array>
#include <memory>

#include <QElapsedTimer>
#include <QWidget>

#include "effect_framework/panes/event.h"
#include "effect_framework/values/wrapper.h"
#include "widgets/foundation/parked_pointer.h"
#include "widgets/foundation/wheel_notches.h"

class CSimpleNotifier;
class IMemAPI;
class JCanvas;
class JPane;
class ZebIMemAPI;
struct EffectTables;

// The widget around the front panel of an effect. It paints the panel, hands it all input, and carries the values of
// the sixteen parameters of the effect's block, the slots, between the panel and the device.
class KV_API AnxEditor : public QWidget {
    Q_OBJECT

public:
    AnxEditor();
    ~AnxEditor() override;

    ZebIMemAPI* attachedMemAPI() const { return m_memory; }
    void setParameterNotifier(int slot, CSimpleNotifier* notifier);
    void writeParameter(int slot, int value); // what people do at one go with one parameter is one undo step

signals:
    void startMeter();
    void stopMeter();

protected slots:
    void parameterChanged(int value, CSimpleNotifier* notifier);
    void meterChanged(int levels); // two of them, in a byte each

protected:
    // The constructor of an effect's editor calls these one after the other.
    JEffect& createEffect(const EffectTables& tables);
    void openPanel(std::unique_ptr<JGuiEditor> panel);

    void attachMemAPI(IMemAPI* memory);
    JEditorWrapper& wrapper() { return m_wrapper; }
    JGuiEditor& panel() const { return *m_wrapper.guiEditor(); }

    virtual void notifierValueChanged(int slot, int value);
    virtual float meterLevelToNormalised(int level) const { return static_cast<float>(level) / 127; }

    void showEvent(QShowEvent* event) override;
    void hideEvent(QHideEvent* event) override;
    void timerEvent(QTimerEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void keyReleaseEvent(QKeyEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private:
    class Redraw; // asks for a repaint at the end of a handler, if the panel needs it

    JEvent eventAt(const QPoint& position);
    JEvent eventAtPointer();
    JKeyEvent keyEvent(const QKeyEvent& event) const;
    unsigned now() const;
    CSimpleNotifier* notifierAt(const JPane* pane) const;
    void takeModes();
    bool resetToDefault(const QMouseEvent& event, const JEvent& press);
    void startGesture();
    void continueGesture(); // with the wheel or the keys
    void updateInformation();

    JZebWrapper m_wrapper;
    std::unique_ptr<JCanvas> m_canvas;
    ZebIMemAPI* m_memory = nullptr;
    std::array<CSimpleNotifier*, 16> m_notifiers{}; // children of the widget

    QElapsedTimer m_clock;
    int m_idleTimer = 0;
    ParkedPointer m_parkedPointer;
    JZebEventImp m_pointer;
    WheelNotches m_wheelNotches;
    int m_buttons = 0;
    int m_modifiers = 0;

    CSimpleNotifier* m_informed = nullptr; // whose information is shown
    int m_undoSlot = -1;                   // last written in this gesture
    unsigned m_undoDeadline = 0;           // of a gesture with the wheel or the keys, 0: none
};
