#include <QBuffer>
#include <QDataStream>

#include "mainEditor_addon/keyboard_panel/Keyboard.h"
#include "mainEditor_addon/navigation/TreeAndInfo.h"
#include "mainEditor_addon/shell/main_window.h"

// The project keeps the window's state as a record of numbers of four bytes each, lowest byte first.

namespace {

constexpr int recordSize = 92;
constexpr int navigationOffset = 36;
constexpr int keyboardOffset = 88;

enum Number { MixerAreaNumber, PartAreaSelection, AudioInputAreaSelection, Part, AudioInput, Grouping };
constexpr struct {
    int lowest;
    int highest;
    int step;
} ranges[] = {{1, 2, 1}, {0, 1, 1}, {0, 2, 2}, {0, 15, 1}, {0, 1, 1}, {0, 2, 1}, {0, 2, 1}, {0, 2, 1}};
using Numbers = std::array<qint32, std::size(ranges)>;

bool areInRange(const Numbers& numbers)
{
    for (std::size_t i = 0; i < numbers.size(); ++i) {
        const auto& [lowest, highest, step] = ranges[i];
        if (numbers[i] < lowest || numbers[i] > highest || (numbers[i] - lowest) % step != 0)
            return false;
    }
    return true;
}

// Reads a switch: only the first of its four bytes counts.
bool readSwitch(QDataStream& stream)
{
    quint32 value = 0;
    stream >> value;
    return value & 0xFF;
}

} // namespace

HRESULT MainEditorIEditorExtensions::SavePrivateData(QVariant& data)
{
    QBuffer record;
    record.open(QIODevice::WriteOnly);
    QDataStream stream(&record);
    stream.setByteOrder(QDataStream::LittleEndian);
    stream << quint32(m_areas.isEditView());
    for (const int number : {int(m_selection.mixerArea()), int(m_selection.kindIn(Selection::PartMixers)),
                             int(m_selection.kindIn(Selection::AudioInputMixers)), m_selection.currentPart(),
                             m_selection.currentAudioInput(), m_libraries.grouping(LibraryKind::Voice),
                             m_libraries.grouping(LibraryKind::Arpeggio), m_libraries.grouping(LibraryKind::Wave)})
        stream << qint32(number);
    m_views.navigation->saveState(stream);
    record.seek(keyboardOffset);
    stream << quint32(m_views.keyboard->isMidiMonitorOn());
    data = record.data();
    return S_OK;
}

HRESULT MainEditorIEditorExtensions::LoadPrivateData(const QVariant& data)
{
    QByteArray bytes = data.toByteArray();
    if (bytes.size() != recordSize)
        return S_OK;
    QBuffer record(&bytes);
    record.open(QIODevice::ReadOnly);
    QDataStream stream(&record);
    stream.setByteOrder(QDataStream::LittleEndian);
    const bool isEditView = readSwitch(stream);
    Numbers numbers;
    for (qint32& number : numbers)
        stream >> number;
    if (!areInRange(numbers))
        return S_OK;

    const UpdatePause pause(*this);
    if (numbers[PartAreaSelection] != m_selection.kindIn(Selection::PartMixers)
        || numbers[Part] != m_selection.currentPart()) {
        selectPartTab();
        if (m_selection.voiceMode()) {
            selectVoicePart();
            m_selection.setCurrentPart(numbers[Part]);
        } else {
            selectMultiPart(numbers[Part]);
        }
        if (numbers[PartAreaSelection] == Selection::MultiCommon)
            selectMultiCommon();
    }
    if (numbers[AudioInputAreaSelection] != m_selection.kindIn(Selection::AudioInputMixers)
        || numbers[AudioInput] != m_selection.currentAudioInput()) {
        selectADnBUSTab();
        selectADnBUS(numbers[AudioInput]);
        if (numbers[AudioInputAreaSelection] == Selection::MultiCommon)
            selectMultiCommon();
    }
    if (numbers[MixerAreaNumber] == Selection::PartMixers)
        selectPartTab();
    else
        selectADnBUSTab();
    screenShift(isEditView, AreaEditor);
    for (const LibraryKind kind : {LibraryKind::Voice, LibraryKind::Arpeggio, LibraryKind::Wave})
        m_libraries.setGrouping(kind, numbers[Grouping + static_cast<std::size_t>(kind)]);
    record.seek(navigationOffset);
    m_views.navigation->restoreState(stream);
    record.seek(keyboardOffset);
    m_views.keyboard->setMidiMonitorOn(readSwitch(stream));
    m_copyPasteArea = CopyNothing;
    return S_OK;
}
