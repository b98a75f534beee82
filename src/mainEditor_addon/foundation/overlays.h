#pragma once

#include <array>
#include <optional>

#include <QLabel>
#include <QPointer>

#include "widgets/foundation/window_freeze.h"

// Pictures that cover all editor windows while they can't be used. With the first one, their keys and commands stop;
// with the end of the last one, they work again.
class Overlays {
public:
    enum Kind { Locked, Job, Waiting };

    Overlays() = default;
    ~Overlays();
    Q_DISABLE_COPY_MOVE(Overlays)

    bool isShown(Kind kind) const { return m_labels[kind]; }
    void show(Kind kind, QWidget& container); // of the editor windows
    void hide(Kind kind);

private:
    bool isAnyShown() const;

    std::array<QPointer<QLabel>, 3> m_labels;
    QPointer<QWidget> m_focus; // had it before the first one
    std::optional<WindowFreeze> m_freeze;
};
