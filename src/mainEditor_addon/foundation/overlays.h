#pragma once

#include <array>
#include <optional>

#include <QLabel>
#include <QPointer>

#include "widgets/foundation/window_freeze.h"

// Pictures that cover all editor windows while these can't be used. The windows' keys and commands stop with the first
// picture, and work again when the last one is gone.
class Overlays {
public:
    enum Kind { Locked, Job, Waiting };

    Overlays() = default;
    ~Overlays();
    Q_DISABLE_COPY_MOVE(Overlays)

    bool isShown(Kind kind) const { return m_labels[kind]; }
    void show(Kind kind, QWidget& container); // the container holds all editor windows
    void hide(Kind kind);

private:
    bool isAnyShown() const;

    std::array<QPointer<QLabel>, 3> m_labels;
    QPointer<QWidget> m_focus; // the widget that had the focus before the first picture
    std::optional<WindowFreeze> m_freeze;
};
