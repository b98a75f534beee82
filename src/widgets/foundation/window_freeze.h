#pragma once

#include <QList>
#include <QPointer>

#include "com/api.h"

class QWidget;

// As long as a freeze lives, the editor windows in a container get no keys, and their commands are disabled. A window
// that several freezes hold works again when the last of them ends.
class KV_API WindowFreeze {
public:
    explicit WindowFreeze(const QWidget& container, const QWidget* except = nullptr);
    ~WindowFreeze();
    Q_DISABLE_COPY_MOVE(WindowFreeze)

private:
    QList<QPointer<class FrozenWindow>> m_windows;
};
