#include "mainEditor_addon/keyboard_panel/Keyboard.h"

#include <QLabel>

#include "console/name_map/editor_state.h"
#include "mainEditor_addon/foundation/view_host.h"
#include "mainEditor_addon/keyboard_panel/setup_buttons.h"
#include "mainEditor_addon/page_base/part_output.h"
#include "mainEditor_addon/page_base/show_if.h"
#include "memapi/editor_interface.h"
#include "utilities/film_strip.h"
#include "utilities/picture.h"

#include "ui_Keyboard.h"

namespace {

const QStringList controllerSources{"PB", "MW", "AT", "FC", "FS", "RB", "BC", "AS1", "AS2", "FC2", "AF1", "AF2"};

// What a compare protects: the knobs, and the buttons at their left.
constexpr QRect comparedRegions[] = {{312, 0, 702, 47}, {260, 0, 52, 109}};

} // namespace

Keyboard::Keyboard(QWidget* parent, const Selection& selection, ViewHost* window)
    : CaptionedFrame(parent), m_selection(selection), m_window(window), m_form(std::make_unique<Ui::Keyboard>())
{
    m_form->setupUi(this);
    m_form->openPhraseLibrary->hide();
    m_form->midiMonitorSw->setChecked(true);
    selectFunction(0);
    for (QLabel*& cover : m_compareCovers) {
        cover = new QLabel(this);
        cover->hide();
    }
    m_setupButtons = std::make_unique<SetupButtons>(*m_form, window ? &window->information() : nullptr);

    connect(&selection, &Selection::voiceModeChanged, this, &Keyboard::voiceMode);
    connect(&selection, &Selection::partChanged, this, &Keyboard::setPart);
    connect(m_form->keyboardInstrument, &CKeyboard::keyOn, this, &Keyboard::keyboardOn);
    connect(m_form->keyboardInstrument, &CKeyboard::keyOff, this,
            [this](int note, int velocity) { m_player.release(note, velocity); });
    connect(m_form->midiMonitorSw, &QAbstractButton::toggled, this, &Keyboard::changeMidiMonitorSwitch);
    if (window) {
        connect(m_form->labelPhraseLibrary, &CLabelDisplay::clicked, window,
                [window] { window->openLibrary(LibraryKind::Phrase); });
        installEventFilterRecursive(*window->newMenu(ViewHost::MenuPlace::Window, this), *this);
        m_drumKeyMenu = window->newMenu(ViewHost::MenuPlace::DrumKeys, this);
    }

    watchControllerSets();
    watchValueOf(this, "00kMultiCommonParam8/kKnobFunctionSelect", &Keyboard::selectFunction);
    watchValueOf(this, "FEkVoiceAuditionParam16/kPhraseNumber", &Keyboard::updateAuditionPhrase);
    m_online = watchValueOf(this, "00kEditorState/kOnline", &Keyboard::updateVisibility);
    m_outputSelect = watchValueOf(this, "FEkMultiPartParam8/kOutputSelect", &Keyboard::updateVisibility);
    watchValueOf(this, "FEkVoiceCommon/kType", &Keyboard::updateVoiceType);
    m_voiceChange = watchValueOf(this, "FEkEditorState/kVoiceChange", &Keyboard::updateVoiceType);
    m_voiceChange->setAlwaysUpdate(true);
    m_voiceChannel = valueOf(this, "00kSystemParam8/kBasicReceiveChannel");
    m_partChannel = valueOf(this, "FEkMultiPartParam8/kReceiveChannel");
}

Keyboard::~Keyboard() = default;

void Keyboard::setMemAPI(ZebIMemAPI& memory)
{
    m_memory = &memory;
    m_player.setMemAPI(memory);
    m_setupButtons->setMemAPI(memory);
    setPart(m_selection.partInMode());
    changeMidiMonitorSwitch(isMidiMonitorOn());
}

void Keyboard::setPart(int part)
{
    endNotes();
    m_form->labelPart->setText(QString::number(part + 1));
    if (!m_memory)
        return;
    m_memory->assignPartContext(this, part);
    m_form->keyboardInstrument->setPart(part);
    updateVoiceType();
}

void Keyboard::voiceMode(bool)
{
    updateVisibility();
}

// Call it after each binding, which shows every control.
void Keyboard::updateVisibility()
{
    const Ui::Keyboard& form = *m_form;
    showIf(m_online->getValue() == Online, {form.btnAudition});
    showIf(!m_selection.voiceMode(), {form.frmLayer4Parts});
    showIf(m_selection.voiceMode() || PartOutput::hasSends(m_outputSelect->getValue()),
           {form.dialChorus, form.textChorus, form.dialReverb, form.textReverb});
    showIf(!showsDrumKeys(),
           {form.dialDepth, form.textDepth, form.dialPortamento, form.textPortamento, form.btnPortamento,
            form.dialSustain, form.textSustain, form.dialRelease, form.textRelease});

    const bool tempoExternal = m_externalTempo.isOn();
    showIf(!tempoExternal, {form.dialTempo, form.textTempo});
    form.labelTempoExternal->setVisible(tempoExternal);
}

void Keyboard::updateVoiceType()
{
    if (m_voiceChange->getValue() != 0) {
        setUpdatesEnabled(false);
        return;
    }
    const bool drumVoice = m_selection.drumVoice();
    if (drumVoice != showsDrumKeys()) {
        CKeyboard* keys = m_form->keyboardInstrument;
        keys->setDrumMode(drumVoice);
        if (m_window && drumVoice) {
            m_window->setInfoText(keys, "Drum Key Select -> Click \nDrum Key On/Off -> Shift+Click");
            keys->installEventFilter(m_drumKeyMenu);
        } else if (m_window) {
            m_window->removeInfoText(keys);
            keys->removeEventFilter(m_drumKeyMenu);
        }
    }
    updateVisibility();
    setUpdatesEnabled(true);
}

bool Keyboard::showsDrumKeys() const
{
    return m_form->keyboardInstrument->isDrumMode();
}

void Keyboard::showEvent(QShowEvent* event)
{
    setUpdatesEnabled(true);
    CaptionedFrame::showEvent(event);
}

void Keyboard::selectFunction(int function)
{
    QFrame* const frames[] = {m_form->tone1Background, m_form->tone2Background, m_form->eqBackground,
                              m_form->asgnBackground};
    if (function < 0 || function >= std::ssize(frames))
        return;
    for (QFrame* frame : frames)
        frame->setVisible(frame == frames[function]);
}

void Keyboard::watchControllerSets()
{
    const Ui::Keyboard& form = *m_form;
    const struct {
        CExpress* source;
        CExpress* lamp;
    } sets[] = {
        {form.labelCtrlSet1, form.ledCtrlSet1}, {form.labelCtrlSet2, form.ledCtrlSet2},
        {form.labelCtrlSet3, form.ledCtrlSet3}, {form.labelCtrlSet4, form.ledCtrlSet4},
        {form.labelCtrlSet5, form.ledCtrlSet5}, {form.labelCtrlSet6, form.ledCtrlSet6},
    };
    const FilmStrip lamp(picture(":/img/lower/cukv_led_key.png"), 1, 2);
    int number = 0;
    for (const auto& set : sets) {
        const QString address = QStringLiteral("FEkVoiceCommonParam8/kControllerSet%1").arg(++number);
        set.lamp->setBackgroundPixmap(lamp.frame(0, 0));
        watchValueOf(this, address + "Source",
                     [label = set.source](int source) { label->setText(controllerSources.value(source)); });
        watchValueOf(this, address + "Destination", [light = set.lamp, lamp](int destination) {
            light->setBackgroundPixmap(lamp.frame(0, destination != 0));
        });
    }
}

void Keyboard::updateAuditionPhrase(int number)
{
    QString phrase; // "01:Balld1": the category's number and the name
    QString category;
    if (m_memory->phraseName(number, &phrase) == S_OK)
        m_memory->phraseCategoryName(phrase.section(':', 0, 0).toInt(), &category);
    const QString shownNumber = phrase.isEmpty() ? QString() : QStringLiteral("%1").arg(number, 3, 10, QChar('0'));
    const QString name = phrase.section(':', 1);
    m_form->labelPhraseCategory->setText(category);
    m_form->labelPhraseNumber->setText(shownNumber);
    m_form->labelPhraseName->setText(name);
    if (m_window)
        m_window->setInfoText(m_form->labelPhraseLibrary,
                              QStringList{"Audition Phrase", category, shownNumber, name}.join("\n  "));
}

void Keyboard::phraseLibraryOpen(bool open)
{
    m_form->openPhraseLibrary->setVisible(open);
}

void Keyboard::compareMode(bool on)
{
    m_form->keyboardInstrument->setCompareMode(on);
    for (std::size_t i = 0; i < m_compareCovers.size(); ++i) {
        QLabel& cover = *m_compareCovers[i];
        cover.setVisible(on);
        if (on) {
            QPixmap veil(comparedRegions[i].size());
            veil.fill(m_window ? m_window->compareColor() : QColor(Qt::transparent));
            cover.setPixmap(veil);
            cover.setGeometry(comparedRegions[i]);
            cover.raise();
        }
        installEventFilterInRect(m_keyBlock, *this, on, comparedRegions[i]);
    }
}

// Notes.

void Keyboard::keyboardOn(int note, int velocity)
{
    if (!m_memory)
        return;
    m_player.press((m_selection.voiceMode() ? m_voiceChannel : m_partChannel)->getValue(), note, velocity);
}

void Keyboard::endNotes()
{
    m_player.end();
    allNoteOff();
}

// Ends all notes, because a hidden keyboard is not told when keys are released.
void Keyboard::hideEvent(QHideEvent* event)
{
    endNotes();
    CaptionedFrame::hideEvent(event);
}

void Keyboard::receiveNoteOn(int channel, int note, int velocity)
{
    m_form->keyboardInstrument->receiveNoteOn(channel, note, velocity);
}

void Keyboard::receiveNoteOff(int channel, int note, int velocity)
{
    m_form->keyboardInstrument->receiveNoteOff(channel, note, velocity);
}

void Keyboard::allNoteOff()
{
    m_form->keyboardInstrument->allNoteOff();
}

bool Keyboard::isMidiMonitorOn() const
{
    return m_form->midiMonitorSw->isChecked();
}

void Keyboard::setMidiMonitorOn(bool on)
{
    m_form->midiMonitorSw->setChecked(on);
}

void Keyboard::changeMidiMonitorSwitch(bool on)
{
    if (!m_window || !m_memory)
        return;
    m_window->setInfoText(m_form->midiMonitorSw, on ? "Midi Monitor\n  on" : "Midi Monitor\n  off");
    m_window->setNoteMonitor(on);
}

// Drum keys.

bool Keyboard::canInitializeDrumKey(const QPoint& globalPosition)
{
    CKeyboard& keys = *m_form->keyboardInstrument;
    const int key = keys.getKeyFromPosCalcWidthArea(keys.mapFromGlobal(globalPosition));
    if (!showsDrumKeys() || !keys.checkElementRange(key))
        return false;
    keys.setMouseElement(key);
    return true;
}

void Keyboard::initializeSelectedDrumKey(bool withWave)
{
    if (!showsDrumKeys())
        return;
    const CKeyboard& keys = *m_form->keyboardInstrument;
    std::array<char, CKeyboard::DrumKeyCount> chosen{};
    const int key = keys.convertNoteToElement(keys.getSelectElementValue());
    if (key >= 0 && key < CKeyboard::DrumKeyCount)
        chosen[key] = 1;
    m_memory->initializePartDrumVoice(m_selection.partInMode(), 0, withWave, 0, chosen.data());
}
