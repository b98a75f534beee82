#include "mainEditor_addon/mixers/voice_drop_frame.h"

#include <QDataStream>
#include <QDropEvent>
#include <QMimeData>

#include "include/shared_constants.h"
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

// Only one voice fits into a part.
std::optional<VoiceDropFrame::Voice> VoiceDropFrame::voiceIn(const QMimeData& data) const
{
    QDataStream stream(data.data("application/x-drevan-unit_kv-voice"));
    stream.setByteOrder(QDataStream::LittleEndian);
    quint32 editorWindow = 0;
    quint8 wholeBank = 0;
    quint32 count = 0;
    Voice voice{};
    stream >> editorWindow >> wholeBank;
    stream.skipRawData(7); // what else the library needs
    stream >> count >> voice.bank >> voice.program;
    const bool fits = stream.status() == QDataStream::Ok && editorWindow == static_cast<quint32>(window()->winId())
                      && wholeBank == 0 && count == 1;
    return fits ? std::optional(voice) : std::nullopt;
}

void VoiceDropFrame::dragEnterEvent(QDragEnterEvent* event)
{
    dragMoveEvent(event);
    if (!event->isAccepted())
        return;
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
    event->accept(rect());
}

void VoiceDropFrame::dragLeaveEvent(QDragLeaveEvent*)
{
    m_outline->hide();
}

void VoiceDropFrame::dropEvent(QDropEvent* event)
{
    m_outline->hide();
    const std::optional<Voice> voice = voiceIn(*event->mimeData());
    if (!voice) {
        event->ignore();
        return;
    }
    event->setDropAction(Qt::CopyAction);
    event->accept();
    emit voiceDropped(voice->bank, voice->program);
}
