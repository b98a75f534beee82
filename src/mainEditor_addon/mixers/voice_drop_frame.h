#pragma once

#include <optional>

#include <QFrame>

#include "com/api.h"

class QMimeData;
struct VoiceSlot;

// A strip that takes a voice dropped from the library of the same window. The drag names this window by the id of its
// top-level window, because asking the editor's widget for an id would make it a native window.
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
