#pragma once

#include <QMainWindow>
#include <QMutex>
#include <QPointer>

#include "com/api.h"

// The editor's main window inside a window of the host, which runs in the same process. It reports when the host's
// window becomes active or inactive.
class KV_API CForeignWindowWrapper : public QMainWindow {
public:
    using ActivationCallback = void (*)(QObject* wrapper, int active);

    CForeignWindowWrapper(QWidget* host, const QPoint* position, const QSize* size, ActivationCallback callback);
    ~CForeignWindowWrapper() override;

    // Moves the wrapper into this window of the host. Null: takes it out of its window and hides it.
    void mySetParent(QWidget* host, const QPoint* position, const QSize* size, bool show);
    // Can be called on any thread. After it has returned, no activation is reported.
    void myRemoveParent();
    // True: brings the host's sub-window to the front. False: leaves no sub-window active.
    void activateMDI(bool activate);

    QPointer<QWidget> ownWindow; // null while the wrapper is in no host window
    QPointer<QWidget> hostWindow;
    bool inMdiClient = false;
    QRecursiveMutex activationMutex; // held while an activation is reported

protected:
    bool eventFilter(QObject* object, QEvent* event) override;

private:
    ActivationCallback m_callback;
    QPointer<QWidget> m_watchedWindow;
};
