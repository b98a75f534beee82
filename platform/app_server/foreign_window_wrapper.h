#pragma once

#include <QMainWindow>
#include <QMutex>
#include <QPointer>

#include "com/api.h"

// The editor's main window inside a window of the host, which lives in the same process. It tells when the
// host's window becomes the active one, or no longer is.
class KV_API CForeignWindowWrapper : public QMainWindow {
public:
    using ActivationCallback = void (*)(QObject* wrapper, int active);

    CForeignWindowWrapper(QWidget* host, const QPoint* position, const QSize* size, ActivationCallback callback);
    ~CForeignWindowWrapper() override;

    // Moves the wrapper into another window; without one it is taken out of its host and hidden.
    void mySetParent(QWidget* host, const QPoint* position, const QSize* size, bool show);
    // For other threads: no activation is reported any more once it returns.
    void myRemoveParent();
    // Brings the host's sub-window to the front, or gives the place back.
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
