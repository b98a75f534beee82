/*
 * Copies and pastes a part's strip, or passes the command on to the voice library, the navigation
 * pane or the editor page. goToCopyPasteArea notes the area under the mouse in m_copyPasteArea;
 * the "can" functions ask that area, and doCopy and doPaste ask again before they act on it. A
 * library that is shown takes precedence over the noted area. A strip travels through the
 * clipboard as bytes, and is compared with the part's present data before anything is written to
 * the part.
 */
#include <algorithm>
#include <optional>

#include <QClipboard>
#include <QDataStream>
#include <QGuiApplication>
#include <QMimeData>
#include <QPointer>

#include "mainEditor_addon/foundation/wait_bulk_scope.h"
#include "mainEditor_addon/foundation/window_values.h"
#include "mainEditor_addon/library_browser/LibraryVoice.h"
#include "mainEditor_addon/navigation/TreeAndInfo.h"
#include "mainEditor_addon/page_base/CEditor.h"
#include "mainEditor_addon/page_base/copy_frame.h"
#include "mainEditor_addon/shell/main_window.h"
#include "memapi/editor_interface.h"

// Copying and pasting are about the area of the window that was used last.

namespace {

// Paste is offered for a strip as soon as the clipboard has data under this name. Whether the data
// fits is found out only by read().
const QString partStripFormat = QStringLiteral("application/x-drevan-unit_kv-part");

// Position of the first part's strip in the window. The others follow at equal distances, with a
// gap of 27 - 22 = 5 pixels: the strip of part 3 begins at y = 96 + 3 * 27 = 177.
constexpr QPoint firstStrip(2, 96);
constexpr int stripDistance = 27;
constexpr int stripHeight = 22;

// All data of a part: its settings in the multi, its arpeggio in two blocks, its voice.
enum Block { Settings, Arpeggio, Arpeggio2, Voice };
using PartStrip = std::array<QByteArray, 4>;

// Serves copying, and also pasting, where the present data gives the lengths that the new blocks
// must have.
PartStrip readStrip(ZebIMemAPI& memory, int part)
{
    PartStrip strip;
    memory.getMultiPartData(&strip[Settings], part);
    memory.getArpeggioPartData(&strip[Arpeggio], part);
    memory.getArpeggioPartData2(&strip[Arpeggio2], part);
    memory.getPartVoiceData(&strip[Voice], part);
    return strip;
}

// In the clipboard, each block stands behind its length.

QByteArray write(const PartStrip& strip)
{
    QByteArray data;
    QDataStream stream(&data, QIODevice::WriteOnly);
    stream.setByteOrder(QDataStream::LittleEndian);
    for (const QByteArray& block : strip) {
        // Four bytes, lowest first: a block of 300 bytes begins with 2C 01 00 00. The block itself
        // is written raw, because the stream operator for QByteArray would add a length of its
        // own.
        stream << static_cast<quint32>(block.size());
        stream.writeRawData(block.data(), static_cast<int>(block.size()));
    }
    return data;
}

// Returns nothing if a block has another length than the one that it would replace. Only the voice may be missing.
std::optional<PartStrip> read(const QByteArray& data, const PartStrip& present)
{
    QDataStream stream(data);
    stream.setByteOrder(QDataStream::LittleEndian);
    PartStrip strip;
    for (const Block block : {Settings, Arpeggio, Arpeggio2, Voice}) {
        quint32 length = 0;
        stream >> length;
        // Checked before resize(), so a damaged length can't demand a huge block. At the end of
        // the data the stream yields 0, which is refused here for a block that can't be missing.
        if (length != present[block].size() && (block != Voice || length != 0))
            return {};
        strip[block].resize(length);
        stream.readRawData(strip[block].data(), static_cast<int>(length));
    }
    // A block that was cut short spoils the status, and surplus bytes fail atEnd(). In both cases
    // the whole strip is refused, not just the block.
    return stream.status() == QDataStream::Ok && stream.atEnd() ? std::optional(strip) : std::nullopt;
}

QByteArray stripInClipboard()
{
    const QMimeData* data = QGuiApplication::clipboard()->mimeData(); // null if the program that had it is gone
    return data ? data->data(partStripFormat) : QByteArray();
}

// Frames the part's strip for a moment.
void flashStrip(MainEditorIEditorExtensions& window, int part)
{
    const int width = window.isEditView() ? 286 : 801;
    flashFrame(window, {firstStrip + QPoint(0, stripDistance * part), QSize(width, stripHeight)});
}

void copyStrip(MainEditorIEditorExtensions& window, int part)
{
    auto* data = new QMimeData;
    data->setData(partStripFormat, write(readStrip(*window.memAPI(), part)));
    // The clipboard takes ownership of the data, so it is not deleted here.
    QGuiApplication::clipboard()->setMimeData(data);
    flashStrip(window, part);
}

void pasteStrip(MainEditorIEditorExtensions& window, int part)
{
    ZebIMemAPI& memory = *window.memAPI();
    const PartStrip present = readStrip(memory, part);
    const std::optional<PartStrip> strip = read(stripInClipboard(), present);
    if (!strip)
        return;
    const QPointer<MainEditorIEditorExtensions> self(&window); // the user can close the program during the question
    // An equal voice replaces nothing and needs no question. Any answer other than S_OK, even
    // another success code, cancels the paste before anything is written.
    if ((*strip)[Voice] != present[Voice] && memory.mayReplacePartVoice(part) != S_OK)
        return;
    // The window is tested first, so the memory is not touched if the window is gone.
    if (!self || memory.isVoiceMode()) // the device can have changed the mode
        return;
    flashStrip(window, part);
    // Stays until the end of the function, so it covers the writing, the flush and the menu
    // update.
    const CWaitBulkScope scope(window);
    memory.pasteInto(part, [&] {
        memory.setMultiPartData((*strip)[Settings], part);
        memory.setArpeggioPartData((*strip)[Arpeggio], part);
        memory.setArpeggioPartData2((*strip)[Arpeggio2], part);
        setValueAt(memory, "kEditFlag/kVoice", 0, part);
        // A strip without voice data leaves the part its present voice.
        if (!(*strip)[Voice].isEmpty())
            memory.setPartVoiceData((*strip)[Voice], part);
        memory.resetPartCompareData(part);
    });
    memory.MAPI_flushUndoBuffers();
    window.updateMenuEnable();
}

bool isPartOfMulti(const Selection& selection)
{
    return selection.kind() == Selection::Part && !selection.voiceMode();
}

// The widget may be null, for instance when no library or page is open. rect() is in the widget's
// own coordinates, so the position is converted first.
bool isVisibleAt(const QWidget* widget, const QPoint& globalPosition)
{
    return widget && widget->isVisible() && widget->rect().contains(widget->mapFromGlobal(globalPosition));
}

} // namespace

bool MainEditorIEditorExtensions::canCopyCurrent() const
{
    if (isComparing())
        return false;
    if (m_areas.isLibraryShown()) {
        // Null if the library shown is of another kind. Then there is nothing to copy, whatever
        // area was noted before.
        LibraryVoice* voices = m_libraries.voices();
        return voices && voices->canCopy();
    }
    switch (m_copyPasteArea) {
    case CopyPartStrip:
        return isPartOfMulti(m_selection);
    case CopyNavigationPane:
        return m_views.navigation->canCopyPage();
    case CopyEditorPage:
        return m_areas.page() && m_areas.page()->canCopy();
    default:
        return false;
    }
}

bool MainEditorIEditorExtensions::canPasteCurrent() const
{
    if (isComparing())
        return false;
    if (m_areas.isLibraryShown()) {
        LibraryVoice* voices = m_libraries.voices();
        return voices && voices->canPaste();
    }
    switch (m_copyPasteArea) {
    case CopyPartStrip:
        // Only asks whether there is data. With data of the wrong lengths, the command is enabled
        // but pasteStrip leaves the part as it is.
        return isPartOfMulti(m_selection) && !stripInClipboard().isEmpty();
    case CopyNavigationPane:
        return m_views.navigation->canPastePage();
    case CopyEditorPage:
        return m_areas.page() && m_areas.page()->canPaste();
    default:
        return false;
    }
}

// Returns whether the position is in an area that can be asked about copying. Over a library,
// m_copyPasteArea stays as it is, because the library is asked before it. Outside a library that
// is shown, the answer is no, and the areas behind it are not considered.
bool MainEditorIEditorExtensions::goToCopyPasteArea(const QPoint& globalPosition)
{
    if (isVisibleAt(m_libraries.current(), globalPosition))
        return true;
    if (m_areas.isLibraryShown())
        return false;
    if (isVisibleAt(&m_areas.shownMixer(), globalPosition))
        m_copyPasteArea = CopyPartStrip;
    else if (isVisibleAt(m_views.navigation, globalPosition))
        m_copyPasteArea = CopyNavigationPane;
    else if (isVisibleAt(m_areas.page(), globalPosition))
        m_copyPasteArea = CopyEditorPage;
    else
        return false;
    return true;
}

// More than a question: it also moves the noted area to the position. doCopy gets no position, and
// so acts where the menu was opened. During a compare the area stays unchanged.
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
    // voices() can't be null here, because canCopyCurrent has just found a voice library that can
    // copy. The last branch is left for CopyPartStrip, as any other value was refused above.
    if (m_areas.isLibraryShown())
        m_libraries.voices()->doCopy();
    else if (m_copyPasteArea == CopyNavigationPane)
        m_views.navigation->copyPage();
    else if (m_copyPasteArea == CopyEditorPage)
        m_areas.page()->copy();
    else
        copyStrip(*this, m_selection.currentPart());
}

// Chooses the target in the same order as canPasteCurrent, so the check and the paste concern the
// same area.
void MainEditorIEditorExtensions::doPaste()
{
    if (!canPasteCurrent())
        return;
    if (m_areas.isLibraryShown())
        m_libraries.voices()->doPaste();
    else if (m_copyPasteArea == CopyNavigationPane)
        m_views.navigation->pastePage();
    else if (m_copyPasteArea == CopyEditorPage)
        m_areas.page()->paste();
    else
        pasteStrip(*this, m_selection.currentPart());
}
