#include <optional>

#include <QClipboard>
#include <QGuiApplication>
#include <QMimeData>

#include "mainEditor_addon/foundation/view_host.h"
#include "mainEditor_addon/foundation/wait_bulk_scope.h"
#include "mainEditor_addon/navigation/TreePart.h"
#include "mainEditor_addon/page_base/CPartEditor.h"
#include "memapi/editor_interface.h"
#include "memapi/notifiers.h"
#include "widgets/foundation/parameter_value.h"
#include "widgets/graphs/CGraphEdit.h"

// The values on a part's pages can be copied to the same pages of another part or element. Their names don't say which
// part or element they belong to, so the controls with the same names take them.

namespace {

// ---- What is copied ----

struct CopiedPages {
    QString type; // of the clipboard's data
    QList<PageId> pages = {};
};

const CopiedPages partCommonPages{"application/x-drevan-unit_kv-part-common",
                                  {PageId::PartCommonEffect, PageId::PartCommonLFO, PageId::PartCommonControlSet,
                                   PageId::PartCommonArpeggiator, PageId::PartCommonGeneral}};

const CopiedPages elementPages{"application/x-drevan-unit_kv-part-element",
                               {PageId::ElementLFOEQ, PageId::ElementAmplitudeScale,
                                PageId::ElementAmplitudeLevelPanAEG, PageId::ElementFilterScale,
                                PageId::ElementFilterTypeFEG, PageId::ElementOscillatorPitch}};

CopiedPages pagesToCopy(const TreePart& tree)
{
    using enum TreePart::CopyFocus;
    switch (tree.copyFocus()) {
    case PartCommonTab:
        return partCommonPages;
    case ElementTab:
        return elementPages;
    case AllElementsTab:
        if (tree.showsDrumVoice())
            break;
        [[fallthrough]];
    case PartCommonEntry:
    case ElementEntry:
        return {pageClipboardType(tree.chosenPage()), {tree.chosenPage()}};
    case None:
        break;
    }
    return {};
}

// ---- The clipboard's data ----

struct PageCopy {
    bool inVoiceMode;
    bool ofDrumVoice;
    QHash<QString, QVariant> values = {}; // numbers and texts, by named address
};

QByteArray toBytes(const PageCopy& copy)
{
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    stream.setByteOrder(QDataStream::LittleEndian);
    const auto writeText = [&stream](const QString& text) {
        const QByteArray characters = text.toLatin1();
        stream << qint32(characters.size());
        stream.writeRawData(characters.data(), int(characters.size()));
    };
    stream << qint32(copy.inVoiceMode) << qint32(copy.ofDrumVoice) << qint32(copy.values.size());
    for (const auto& [name, value] : copy.values.asKeyValueRange()) {
        stream << qint32(value.typeId());
        writeText(name);
        if (value.typeId() == QMetaType::QString)
            writeText(value.toString());
        else
            stream << qint32(value.toInt());
    }
    return bytes;
}

// Returns nothing if any of the data is broken: other programs can write to the clipboard, too.
std::optional<PageCopy> fromBytes(const QByteArray& bytes)
{
    QDataStream stream(bytes);
    stream.setByteOrder(QDataStream::LittleEndian);
    const auto readNumber = [&stream] {
        qint32 number = 0;
        stream >> number;
        return number;
    };
    const auto readText = [&] {
        const qint32 length = readNumber();
        if (length < 0 || length > stream.device()->bytesAvailable()) {
            stream.setStatus(QDataStream::ReadCorruptData);
            return QString();
        }
        return QString::fromLatin1(stream.device()->read(length));
    };
    PageCopy copy{.inVoiceMode = readNumber() != 0, .ofDrumVoice = readNumber() != 0};
    const qint32 count = readNumber();
    for (qint32 i = 0; i < count && stream.status() == QDataStream::Ok; ++i) {
        const qint32 type = readNumber();
        const QString name = readText();
        if (type == QMetaType::Int)
            copy.values[name] = readNumber();
        else if (type == QMetaType::QString)
            copy.values[name] = readText();
    }
    if (stream.status() != QDataStream::Ok || copy.values.isEmpty())
        return {};
    return copy;
}

// Returns nothing if the copy does not fit what the tree shows.
std::optional<PageCopy> copyFor(const TreePart& tree)
{
    const QMimeData* data = QGuiApplication::clipboard()->mimeData();
    const QString type = pagesToCopy(tree).type;
    if (!data || type.isEmpty() || !data->hasFormat(type))
        return {};
    std::optional<PageCopy> copy = fromBytes(data->data(type));
    return copy && copy->ofDrumVoice == tree.showsDrumVoice() ? copy : std::nullopt;
}

// ---- The values of a page ----

// Values that are copied although no control is bound to them: the page only follows them, but they belong to it.
constexpr const char* valuesWithoutControl[] = {
    "/kWaveSelect",    "/kWaveNumber",    "/kAssignTypeSf1", "/kAssignTypeSf2",
    "/kAssignTypeSf3", "/kAssignTypeSf4", "/kAssignTypeSf5",
};

bool isCopied(const QObject& object, TMemProxy& proxy)
{
    const QString& name = proxy.namedAddress();
    const bool ofPart = name.startsWith('F') && !name.startsWith("FD"); // "FD" are micro tunings, which all parts share
    if (!ofPart || !isBound(proxy))
        return false;
    const bool onlyFollowed =
        qobject_cast<const CSimpleNotifier*>(&object) && !dynamic_cast<const TMemProxy*>(object.parent());
    return !onlyFollowed
           || std::ranges::any_of(valuesWithoutControl, [&](const char* end) { return name.endsWith(end); });
}

QList<TMemProxy*> copiedValues(const CPartEditor& page, const QStringList& excluded)
{
    QList<TMemProxy*> values;
    for (QObject* object : page.findChildren<QObject*>()) {
        auto* proxy = dynamic_cast<TMemProxy*>(object);
        if (proxy && isCopied(*object, *proxy) && !excluded.contains(proxy->namedAddress()))
            values.append(proxy);
    }
    return values;
}

bool isInGraph(const TMemProxy& proxy)
{
    const auto* object = dynamic_cast<const QObject*>(&proxy);
    while (object && !qobject_cast<const CGraphEdit*>(object))
        object = object->parent();
    return object;
}

void copyValues(const CPartEditor& page, ZebIMemAPI& memory, PageCopy& copy)
{
    for (TMemProxy* proxy : copiedValues(page, page.copyExclusions())) {
        const QString& name = proxy->namedAddress();
        if (copy.values.contains(name) || isInGraph(*proxy))
            continue;
        QString text;
        if (memory.MAPI_getStringParam(proxy->element, proxy->parameter, proxy->channel, text) == S_OK)
            copy.values[name] = text;
        else
            copy.values[name] = storedValue(*proxy);
    }
}

void pasteValues(const CPartEditor& page, ZebIMemAPI& memory, const PageCopy& copy, bool inVoiceMode)
{
    const bool sameMode = copy.inVoiceMode == inVoiceMode;
    for (TMemProxy* proxy : copiedValues(page, sameMode ? QStringList() : page.pasteExclusions())) {
        const QVariant value = copy.values.value(proxy->namedAddress());
        if (value.typeId() == QMetaType::QString)
            memory.MAPI_setStringParam(proxy->element, proxy->parameter, proxy->channel, value.toString());
        else if (value.isValid())
            writeValue(*proxy, value.toInt());
    }
}

} // namespace

// Calls "visit" with each of the pages. Pages that aren't built are made and deleted again. False if there is no room
// for them.
bool TreePart::visitPages(const QList<PageId>& pages, const std::function<void(CPartEditor&)>& visit)
{
    const bool allBuilt = std::ranges::all_of(pages, [this](PageId id) { return builtPage(id); });
    if (!allBuilt && !m_window.checkGuiHeadroom())
        return false;
    for (const PageId id : pages) {
        std::unique_ptr<CEditor> temporary;
        CPartEditor* page = builtPage(id);
        if (!page) {
            temporary = makePage(id, &m_window);
            temporary->setMemAPI(m_memory);
            page = qobject_cast<CPartEditor*>(temporary.get());
        }
        preparePage(*page);
        visit(*page);
    }
    return true;
}

bool TreePart::canCopyPage() const
{
    return m_memory && m_copyFocus != CopyFocus::None;
}

bool TreePart::canPastePage() const
{
    return m_memory && copyFor(*this);
}

void TreePart::copyPage()
{
    const auto [type, pages] = pagesToCopy(*this);
    PageCopy copy{m_selection.voiceMode(), m_showsDrumVoice};
    visitPages(pages, [&](const CPartEditor& page) { copyValues(page, *m_memory, copy); });
    if (copy.values.isEmpty())
        return;
    flashCopyFrame();
    auto* data = new QMimeData;
    data->setData(type, toBytes(copy));
    QGuiApplication::clipboard()->setMimeData(data);
}

void TreePart::pastePage()
{
    const std::optional<PageCopy> copy = copyFor(*this);
    if (!copy)
        return;
    CWaitBulkScope scope(m_window);
    // The element's break points come one by one. Without these calls, each new one would be put in order with old
    // ones, and an arpeggio type would replace the voice.
    const int part = m_selection.partInMode();
    m_memory->setElementTypeCorrection(part, element(), false);
    m_memory->setArpeggiosChooseVoices(false);
    bool pasted = false;
    m_memory->pasteInto(part, [&] {
        pasted = visitPages(pagesToCopy(*this).pages, [&](const CPartEditor& page) {
            pasteValues(page, *m_memory, *copy, m_selection.voiceMode());
        });
    });
    m_memory->setArpeggiosChooseVoices(true);
    m_memory->setElementTypeCorrection(part, element(), true);
    if (!pasted) {
        scope.cancelResync();
        return;
    }
    m_memory->MAPI_flushUndoBuffers();
    flashCopyFrame();
}
