/*
 * Takes the drag of one voice and reports its bank and program once it is dropped. The drag's data
 * are read again through voiceIn() when it enters, moves and drops, so nothing about the voice is
 * kept in between. The frame assigns no voice itself: whoever listens to voiceDropped() does.
 */
#include "mainEditor_addon/mixers/voice_drop_frame.h"

#include <QDropEvent>

#include "include/shared_constants.h"
#include "mainEditor_addon/library_browser/copied_voices.h"
#include "widgets/value_fields/CLabelDisplay.h"

VoiceDropFrame::VoiceDropFrame(QWidget* mixer) : QFrame(mixer), m_outline(new QFrame(this))
{
    setAcceptDrops(true);
    m_outline->setFrameStyle(QFrame::Box | QFrame::Plain);
    QPalette colors;
    colors.setColor(QPalette::WindowText, SharedConstants::kHighlight);
    m_outline->setPalette(colors);
    m_outline->hide();
}

// Takes only a single voice.
std::optional<VoiceSlot> VoiceDropFrame::voiceIn(const QMimeData& data) const
{
    const std::optional<CopiedVoices> block = CopiedVoices::from(&data);
    const bool fits = block && block->window == static_cast<quint32>(window()->winId()) && !block->isBank
                      && block->voices.size() == 1;
    return fits ? std::optional(block->voices.first().slot) : std::nullopt;
}

void VoiceDropFrame::dragEnterEvent(QDragEnterEvent* event)
{
    // Entering is judged by the same test as moving, and a refused drag gets no outline.
    dragMoveEvent(event);
    if (!event->isAccepted())
        return;
    // The form adds this field only after the constructor has run, so its place is read here.
    m_outline->setGeometry(findChild<CLabelDisplay*>()->geometry());
    m_outline->raise();
    m_outline->show();
}

void VoiceDropFrame::dragMoveEvent(QDragMoveEvent* event)
{
    event->ignore();
    if (!voiceIn(*event->mimeData()))
        return;
    event->setDropAction(Qt::CopyAction);
    // The rectangle tells Qt that the answer holds for the whole frame.
    event->accept(rect());
}

void VoiceDropFrame::dragLeaveEvent(QDragLeaveEvent*)
{
    m_outline->hide();
}

void VoiceDropFrame::dropEvent(QDropEvent* event)
{
    m_outline->hide();
    const std::optional<VoiceSlot> voice = voiceIn(*event->mimeData());
    if (!voice) {
        event->ignore();
        return;
    }
    event->setDropAction(Qt::CopyAction);
    event->accept();
    emit voiceDropped(voice->bank, voice->program);
}
