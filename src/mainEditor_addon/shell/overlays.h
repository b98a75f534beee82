#pragma once

#include <array>

#include <QAction>
#include <QLabel>
#include <QPointer>

// Pictures that cover all editor windows while they can't be used. With the first one, their keys and commands stop;
// with the end of the last one, they work again.
class Overlays {
public:
    enum Kind { Locked, Job, Waiting };

    explicit Overlays(QObject& keyFilter) : m_keyFilter(keyFilter) {}
    ~Overlays();
    Q_DISABLE_COPY_MOVE(Overlays)

    bool isShown(Kind kind) const { return m_labels[kind]; }
    void show(Kind kind, QWidget& container); // of the editor windows
    void hide(Kind kind);

private:
    bool isAnyShown() const;
    void freeze(QWidget& container);
    void unfreeze();

    QObject& m_keyFilter;
    std::array<QPointer<QLabel>, 3> m_labels;
    QPointer<QWidget> m_focus; // had it before the first one
    QList<QPointer<QWidget>> m_windows;
    QList<QPointer<QAction>> m_actions;
};
