#include <algorithm>
#include <optional>

#include <QClipboard>
#include <QDataStream>
#include <QGuiApplication>
#include <QMimeData>

#include "include/shared_constants.h"
#include "mainEditor_addon/navigation/TreeAndInfo.h"
#include "mainEditor_addon/page_base/CEditor.h"
#include "mainEditor_addon/shell/main_window.h"
#include "mainEditor_addon/shell/wait_bulk_scope.h"
#include "mainEditor_addon/shell/window_values.h"
#include "memapi/editor_interface.h"

// Copying and pasting go by where people were last.

namespace {

const QString partStripFormat = QStringLiteral("application/x-drevan-unit_kv-part");

constexpr QPoint firstStrip(2, 96);
constexpr int stripDistance = 27;
constexpr int stripHeight = 22;
constexpr int frameTime = 500;

// All of a part: its settings in the multi, its arpeggio in two blocks, its voice.
enum Block { Settings, Arpeggio, Arpeggio2, Voice };
using PartStrip = std::array<QByteArray, 4>;

PartStrip readStrip(ZebIMemAPI& memory, int part)
{
    PartStrip strip;
    memory.getMultiPartData(&strip[Settings], part);
    memory.getArpeggioPartData(&strip[Arpeggio], part);
    memory.getArpeggioPartData2(&strip[Arpeggio2], part);
    memory.getPartVoiceData(&strip[Voice], part);
    return strip;
}

// In the clipboard, its length stands before each block.

QByteArray write(const PartStrip& strip)
{
    QByteArray data;
    QDataStream stream(&data, QIODevice::WriteOnly);
    stream.setByteOrder(QDataStream::LittleEndian);
    for (const QByteArray& block : strip) {
        stream << static_cast<quint32>(block.size());
        stream.writeRawData(block.data(), static_cast<int>(block.size()));
    }
    return data;
}

// Nothing, unless each block is as long as the one whose place it is to take. The voice may be missing.
std::optional<PartStrip> read(const QByteArray& data, const PartStrip& present)
{
    QDataStream stream(data);
    stream.setByteOrder(QDataStream::LittleEndian);
    PartStrip strip;
    for (const Block block : {Settings, Arpeggio, Arpeggio2, Voice}) {
        quint32 length = 0;
        stream >> length;
        if (length != present[block].size() && (block != Voice || length != 0))
            return {};
        strip[block].resize(length);
        stream.readRawData(strip[block].data(), static_cast<int>(length));
    }
    return stream.status() == QDataStream::Ok && stream.atEnd() ? std::optional(strip) : std::nullopt;
}

QByteArray stripInClipboard()
{
    const QMimeData* data = QGuiApplication::clipboard()->mimeData(); // null when another program has it no more
    return data ? data->data(partStripFormat) : QByteArray();
}

bool isPartOfMulti(const Selection& selection)
{
    return selection.kind() == Selection::Part && !selection.voiceMode();
}

bool isVisibleAt(const QWidget* widget, const QPoint& globalPosition)
{
    return widget && widget->isVisible() && widget->rect().contains(widget->mapFromGlobal(globalPosition));
}

} // namespace

bool MainEditorIEditorExtensions::canCopyCurrent() const
{
    if (isComparing())
        return false;
    if (m_libraryShown)
        return library(LibraryKind::Voice) && m_library->canCopy();
    switch (m_copyPasteArea) {
    case CopyPartStrip:
        return isPartOfMulti(m_selection);
    case CopyNavigationPane:
        return m_navigation->canCopyPage();
    case CopyEditorPage:
        return m_page && m_page->canCopy();
    default:
        return false;
    }
}

bool MainEditorIEditorExtensions::canPasteCurrent() const
{
    if (isComparing())
        return false;
    if (m_libraryShown)
        return library(LibraryKind::Voice) && m_library->canPaste();
    switch (m_copyPasteArea) {
    case CopyPartStrip:
        return isPartOfMulti(m_selection) && !stripInClipboard().isEmpty();
    case CopyNavigationPane:
        return m_navigation->canPastePage();
    case CopyEditorPage:
        return m_page && m_page->canPaste();
    default:
        return false;
    }
}

bool MainEditorIEditorExtensions::goToCopyPasteArea(const QPoint& globalPosition)
{
    const auto isMixerThere = [&](const auto& forms) {
        return std::ranges::any_of(forms, [&](const Mixer* mixer) { return isVisibleAt(mixer, globalPosition); });
    };
    if (isVisibleAt(m_library, globalPosition))
        return true;
    if (m_libraryShown)
        return false;
    if (std::ranges::any_of(m_mixers, isMixerThere))
        m_copyPasteArea = CopyPartStrip;
    else if (isVisibleAt(m_navigation, globalPosition))
        m_copyPasteArea = CopyNavigationPane;
    else if (isVisibleAt(m_page, globalPosition))
        m_copyPasteArea = CopyEditorPage;
    else
        return false;
    return true;
}

bool MainEditorIEditorExtensions::canCopy(const QPoint& globalPosition)
{
    return !isComparing() && goToCopyPasteArea(globalPosition) && canCopyCurrent();
}

bool MainEditorIEditorExtensions::canPaste(const QPoint& globalPosition)
{
    return !isComparing() && goToCopyPasteArea(globalPosition) && canPasteCurrent();
}

void MainEditorIEditorExtensions::doCopy()
{
    if (!canCopyCurrent())
        return;
    if (m_libraryShown)
        m_library->doCopy();
    else if (m_copyPasteArea == CopyNavigationPane)
        m_navigation->copyPage();
    else if (m_copyPasteArea == CopyEditorPage)
        m_page->copy();
    else
        copyPartStrip();
}

void MainEditorIEditorExtensions::doPaste()
{
    if (!canPasteCurrent())
        return;
    if (m_libraryShown)
        m_library->doPaste();
    else if (m_copyPasteArea == CopyNavigationPane)
        m_navigation->pastePage();
    else if (m_copyPasteArea == CopyEditorPage)
        m_page->paste();
    else
        pastePartStrip();
}

void MainEditorIEditorExtensions::copyPartStrip()
{
    auto* data = new QMimeData;
    data->setData(partStripFormat, write(readStrip(*m_memory, m_selection.currentPart())));
    QGuiApplication::clipboard()->setMimeData(data);
    showCopyFrame();
}

void MainEditorIEditorExtensions::pastePartStrip()
{
    const int part = m_selection.currentPart();
    const std::optional<PartStrip> strip = read(stripInClipboard(), readStrip(*m_memory, part));
    if (!strip)
        return;
    showCopyFrame();
    const CWaitBulkScope scope(*this);
    m_memory->setMultiPartData((*strip)[Settings], part);
    m_memory->changePartProgram(part, value(kMultiPartVoice::kBankSelectMsb, part),
                                value(kMultiPartVoice::kBankSelectLsb, part),
                                value(kMultiPartVoice::kProgramNumber, part), true, false);
    m_memory->setArpeggioPartData((*strip)[Arpeggio], part);
    m_memory->setArpeggioPartData2((*strip)[Arpeggio2], part);
    setValue(kEditFlag::kVoice, 0, part);
    if (!(*strip)[Voice].isEmpty())
        m_memory->setPartVoiceData((*strip)[Voice], part);
    m_memory->resetPartCompareData(part);
    m_memory->MAPI_flushUndoBuffers();
    updateMenuEnable();
}

// Shows for a moment which strip it was.
void MainEditorIEditorExtensions::showCopyFrame()
{
    auto* frame = new QFrame(this);
    QPalette colors;
    colors.setColor(QPalette::WindowText, SharedConstants::kHighlight);
    frame->setPalette(colors);
    frame->setFrameStyle(QFrame::Box | QFrame::Plain);
    frame->setAttribute(Qt::WA_TransparentForMouseEvents);
    const int width = m_editView ? 286 : m_libraryShown ? 489 : 801;
    frame->setGeometry({firstStrip + QPoint(0, stripDistance * m_selection.currentPart()), QSize(width, stripHeight)});
    frame->show();
    QTimer::singleShot(frameTime, frame, &QObject::deleteLater);
}
