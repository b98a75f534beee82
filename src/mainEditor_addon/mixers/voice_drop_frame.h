#pragma once

#include <optional>

#include <QFrame>

#include "com/api.h"

class QMimeData;
struct VoiceSlot;

// A strip on which people can drop a voice from the library of the same window. The drag names that by the id of the
// top-level window: asked for its own id, the editor would become a native window inside it.
class KV_API VoiceDropFrame : public QFrame {
    Q_OBJECT

public:
    explicit VoiceDropFrame(QWidget* mixer);

signals:
    void voiceDropped(int bank, int program);

protected:
    void dragEnterEvent(QDragEnterEvent* event) override;
    void dragMoveEvent(QDragMoveEvent* event) override;
    void dragLeaveEvent(QDragLeaveEvent* event) override;
    void dropEvent(QDropEvent* event) override;

private:
    std::optional<VoiceSlot> voiceIn(const QMimeData& data) const;

    QFrame* m_outline; // around the voice's name, while a voice is above the strip
};
