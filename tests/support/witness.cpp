#include "support/witness.h"

#include <functional>

#include <QDataStream>

#include <fnmatch.h>

#include "cma/assistant/assistant.h"
#include "cma/models/voice_banks.h"
#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "host/simulated_device/simulated_unit.h"
#include "host/simulated_device/unit_blocks.h"
#include "include/device_address_names.h"
#include "include/preferences.h"

namespace {

constexpr int partSum = 16;

using Known = Witness::Known;

// The names of nodes without a name of their own, by their place in the tree.
const std::map<QString, QStringList> nodeNames{
    {"multi", {"common", "reverb", "chorus", "insertion", "masterEq", "masterEffect", "parts", "audioInputs"}},
    {"arpeggio", {"common", "parts", "flags", "partFlags", "editFlag"}},
    {"settings", {"system", "audioInputs", "master", "microTunings", "sequencer", "quickSetups"}}};

QString nameOf(const ModelSrv::ModelPart& part, unsigned id)
{
    const QString name = part.getName();
    return name.isEmpty() || name.startsWith("Part") ? QString::number(id) : name;
}

// Adds the parts of a model's image, by their paths in its tree.
void addImage(Known& known, const QString& path, const ModelSrv::ModelPart& part, const char* image)
{
    std::vector<unsigned> children;
    part.getChildIds(children);
    if (children.empty())
        known[path] = QByteArray(image, part.getImageSize(ModelSrv::ModelPartIndex_All));
    const auto names = nodeNames.find(path.section('/', -1));
    for (const unsigned id : children) {
        const ModelSrv::ModelPart& child = *part.getChildPart(id);
        addImage(known, path + '/' + (names == nodeNames.end() ? nameOf(child, id) : names->second[id]), child, image);
        image += child.getImageSize(ModelSrv::ModelPartIndex_All);
    }
}

// Adds the sounds of one mode, if there are any yet.
struct ModeReader {
    using Read = std::function<HRESULT(QByteArray*)>;

    void addModel(const QString& name, const ModelSrv::ModelPart& model, const Read& read)
    {
        QByteArray image;
        if (read(&image) == S_OK && !image.isEmpty())
            addImage(known, prefix + name, model, image.constData());
    }
    void addVoice(int part, const Read& read)
    {
        QByteArray image;
        if (read(&image) == S_OK && !image.isEmpty())
            known[prefix + "voices/" + QString::number(part)] = image;
    }

    Known& known;
    QString prefix;
};

void addSounds(Known& known, EditorMemory& editor)
{
    const QString prefixes[] = {"", "voice mode/"};
    const bool voiceMode = editor.isVoiceMode();
    CMA::Assistant& device = editor.assistant()->deviceModel();

    ModeReader shown{known, prefixes[voiceMode]};
    shown.addModel("multi", device.getMultiModel(), [&](auto* image) { return editor.getMultiData(image); });
    shown.addModel("arpeggio", device.getArpeggioModel(), [&](auto* image) { return editor.getArpeggioData(image); });
    for (int part = 0; part < (voiceMode ? 1 : partSum); ++part)
        shown.addVoice(part, [&](auto* image) { return editor.getPartVoiceData(image, part); });

    ModeReader hidden{known, prefixes[!voiceMode]};
    hidden.addModel("multi", device.getMultiModel(),
                    [&](auto* image) { return editor.getCompareReferenceMulti(image); });
    hidden.addModel("arpeggio", device.getArpeggioModel(),
                    [&](auto* image) { return editor.getCompareReferenceArpeggio(image); });
    for (int part = 0; part < (voiceMode ? partSum : 1); ++part)
        hidden.addVoice(part, [&](auto* image) { return editor.getCompareReferenceVoice(image, part); });
}

QString slotName(int bank, int program)
{
    return QString("%1:%2").arg(bank).arg(program);
}

void addContents(Known& known, EditorMemory& editor)
{
    ZebIMemAPI::TBankedNames names;
    editor.voiceList(&names);
    for (int bank = 0; bank < int(CMA::voiceBankSum); ++bank) {
        for (int program = 0; program < CMA::voiceProgramNumberSum[bank]; ++program) {
            bool first = false, second = false;
            editor.voiceInformation(bank, program, &first, &second);
            known["favorites/" + slotName(bank, program)] = QByteArray::number(first + 2 * second);
            QByteArray voice;
            if (editor.isUserBank(bank) && editor.readContentData(&voice, bank, program) == S_OK)
                known["user voices/" + slotName(bank, program)] = names[bank][program].toUtf8() + voice;
        }
    }
}

void addSettings(Known& known, EditorMemory& editor)
{
    ModelSrv::ModelPart& settings = editor.assistant()->deviceModel().getSystemModel();
    unsigned size = settings.getImageSize(ModelSrv::ModelPartIndex_All);
    QByteArray image(size, '\0');
    settings.createMemoryImage(size, reinterpret_cast<unsigned char*>(image.data()), ModelSrv::ModelPartIndex_All);
    addImage(known, "settings", settings, image.constData());

    QDataStream preferences(&known["preferences"], QIODevice::WriteOnly);
    if (editor.MAPI_prefs())
        editor.MAPI_prefs()->save(preferences);
}

// Adds the mixer's switches.
void addSwitches(Known& known, EditorMemory& editor)
{
    const bool isSolo = editor.value("kPartSoloParam8/kSoloSwitch") != 0;
    known["solo"] = isSolo ? QByteArray::number(editor.value("kPartSoloParam8/kCurrentSelectPart")) : "";
    for (int part = 0; part < partSum; ++part)
        known["muted/" + QString::number(part)] = QByteArray::number(editor.value("kPartMuteParam8/kMuteSwitch", part));
    known["bypass/reverb"] = QByteArray::number(editor.value("kEfBypassSwitchParam8/kReverb"));
    known["bypass/chorus"] = QByteArray::number(editor.value("kEfBypassSwitchParam8/kChorus"));
    known["bypass/insertion"] = QByteArray::number(editor.value("kEfBypassSwitchParam8/kInsertion"));
}

void addMarks(Known& known, EditorMemory& editor)
{
    known["undo"] = QByteArray::number(editor.canUndoRedo(true));
    known["redo"] = QByteArray::number(editor.canUndoRedo(false));
    known["document"] = QByteArray::number(editor.applicationObject()->DSL_documentDirty());
    known["edited/multi"] = QByteArray::number(editor.value("kEditFlag/kMulti"));
    for (int part = 0; part < (editor.isVoiceMode() ? 1 : partSum); ++part)
        known[(editor.isVoiceMode() ? "edited/voice mode/" : "edited/voices/") + QString::number(part)] =
            QByteArray::number(editor.value("kEditFlag/kVoice", part));
}

QByteArray bytesOf(const MessageBytes& bytes)
{
    return QByteArray(reinterpret_cast<const char*>(bytes.data()), static_cast<qsizetype>(bytes.size()));
}

template <class Visit> void forEachBlock(std::span<const UnitBlock> blocks, Visit visit)
{
    for (const UnitBlock& block : blocks) {
        for (int i = 0; i < block.count; ++i)
            visit(UnitMemory::Address(block.high, static_cast<unsigned char>(block.mid + i), 0), block.size);
    }
}

// Returns a block without the bytes that only repeat others. In voice mode, the voice has the whole block to itself.
QByteArray blockOf(const UnitMemory& memory, UnitMemory::Address address, int place, unsigned size)
{
    QByteArray block = bytesOf(memory.read(address, place, size));
    for (char& byte : block) {
        if (place != UnitMemory::voiceModePlace && isRepeated(address))
            byte = '\0';
        ++address.low;
    }
    return block;
}

void addUnit(Known& known, EditorMemory& editor, SimulatedUnit& unit)
{
    known["unit/mode"] = QByteArray::number(unit.mode());
    const auto addBlocks = [&](const char* name, std::span<const UnitBlock> blocks) {
        forEachBlock(blocks, [&](auto address, unsigned size) {
            known[QString("unit/") + name + QString::asprintf("/%02X %02X", address.high, address.mid)] =
                blockOf(unit.memory(), address, 0, size);
            known[QString("unit/stored/") + name] += blockOf(unit.stored(), address, 0, size);
        });
    };
    addBlocks("multi", multiBlocks);
    addBlocks("settings", systemBlocks);
    known["unit/settings/00 00"] = blockOf(unit.memory(), {0, 0, 0}, 0, 128);
    known["unit/muted"] = blockOf(unit.memory(), DeviceAddress::kMute, 0, partSum);
    known["unit/solo"] = blockOf(unit.memory(), DeviceAddress::kSolo, 0, 2);
    known["unit/bypass"] = blockOf(unit.memory(), DeviceAddress::kEffectSwitches, 0, 1);
    for (int place = 0; place <= UnitMemory::voiceModePlace; ++place) {
        const bool isPart = place != UnitMemory::voiceModePlace;
        QByteArray& voice = known[isPart ? "unit/voices/" + QString::number(place) : "unit/voice mode"];
        const auto add = [&](auto address, unsigned size) { voice += blockOf(unit.memory(), address, place, size); };
        forEachBlock(normalVoiceBlocks, add);
        forEachBlock(drumVoiceBlocks, add);
    }
    for (int bank = 0; bank < int(CMA::voiceBankSum); ++bank) {
        for (int program = 0; editor.isUserBank(bank) && program < CMA::voiceProgramNumberSum[bank]; ++program) {
            for (const MessageBytes& dump : unit.storedVoice(CMA::voiceBankSelTable[bank].lsb, program))
                known["unit/user voices/" + slotName(bank, program)] += bytesOf(dump);
        }
    }
}

} // namespace

Witness::Witness(EditorMemory& editor, SimulatedUnit* unit) : m_editor(editor), m_unit(unit), m_known(look()) {}

Known Witness::look()
{
    const std::lock_guard lock(*m_editor.mutex());
    Known known;
    addSounds(known, m_editor);
    addContents(known, m_editor);
    addSettings(known, m_editor);
    addSwitches(known, m_editor);
    addMarks(known, m_editor);
    if (m_unit)
        addUnit(known, m_editor, *m_unit);
    return known;
}

bool Witness::isNamed(const QString& name, const QStringList& patterns)
{
    return std::ranges::any_of(patterns, [name = name.toUtf8()](const QString& pattern) {
        return fnmatch(pattern.toUtf8(), name, 0) == 0; // a regular expression takes much longer
    });
}

std::string Witness::changesBut(const QStringList& allowed)
{
    Known now = look();
    std::string changes;
    for (const auto& [name, value] : m_known) {
        // If nothing has this name now, the old value is kept, and compared when the name is there again.
        const auto [shown, isOutOfSight] = now.try_emplace(name, value);
        if (isNamed(name, allowed)) {
            if (isOutOfSight)
                now.erase(shown);
        } else if (shown->second != value) {
            changes += name.toStdString() + '\n';
        }
    }
    m_known = std::move(now);
    return changes;
}
