/*
 * Shows one of a part's five arpeggios and copies it by way of the clipboard. A new index runs
 * selectArpSf(), which points the controls and m_sfType at the parameters of that arpeggio. A new
 * type runs arpSfTypeChanged(), which fills in the texts. copy() and paste() use the same controls
 * and m_sfType, so they act on the arpeggio that is shown at that moment.
 */
#include "mainEditor_addon/part_pages/PartCommonArpeggiator.h"

#include <QClipboard>
#include <QDataStream>
#include <QGuiApplication>
#include <QMimeData>

#include "mainEditor_addon/foundation/view_host.h"
#include "mainEditor_addon/page_base/arpeggio_texts.h"
#include "mainEditor_addon/page_base/copy_frame.h"
#include "mainEditor_addon/page_base/show_if.h"
#include "mainEditor_addon/page_base/undo_step.h"
#include "memapi/editor_interface.h"
#include "utilities/film_strip.h"
#include "utilities/picture.h"
#include "widgets/foundation/parameter_value.h"

#include "ui_PartCommonArpeggiator.h"

namespace {

// Holds the values of one arpeggio as 32-bit numbers, the lowest byte first.
const QString sfFormat = QStringLiteral("application/x-drevan-unit_kv-part-common-arpeggiator-sf");
// Three values of four bytes each: the type, the velocity rate and the gate time.
constexpr int sfFormatSize = 12;

QByteArray sfInClipboard()
{
    const QMimeData* data = QGuiApplication::clipboard()->mimeData(); // null if the program that had it is gone
    return data ? data->data(sfFormat) : QByteArray();
}

} // namespace

// m_sfType starts with the address of the first arpeggio; selectArpSf() gives it another one as
// soon as the index says so.
PartCommonArpeggiator::PartCommonArpeggiator(ViewHost* window)
    : CPartEditor(window), m_ui(std::make_unique<Ui::PartCommonArpeggiator>()),
      m_sf(watchValueOf(this, "00kArpeggioCommonParam8/kIndex", &PartCommonArpeggiator::selectArpSf)),
      m_sfType(watchValueOf(this, "FEkArpeggioPartParam16/kAssignTypeSf1", &PartCommonArpeggiator::arpSfTypeChanged))
{
    keepWhenReplaced = false;
    m_sfType->setAlwaysUpdate(true); // the same type in another part has another text
    m_ui->setupUi(this);
    m_ui->openArpLibrary->hide();
    m_ui->labelTempoExternal->hide();
    connect(m_ui->labelArpLibrary, &CLabelDisplay::clicked, this,
            [this] { openLibrary(LibraryKind::Arpeggio, storedValue(*m_sf)); });
    for (const CRadioButton* button : sfButtons())
        connect(button, &QAbstractButton::clicked, this, &PartCommonArpeggiator::arpSfPressed);
}

// Stands here because the unique_ptr can delete the Ui class only where that is complete; the
// header just declares it.
PartCommonArpeggiator::~PartCommonArpeggiator() = default;

void PartCommonArpeggiator::setMemAPI(IMemAPI* memory)
{
    CPartEditor::setMemAPI(memory);
    if (!mainWindow)
        return;
    auto* menu = mainWindow->newMenu(ViewHost::MenuPlace::CopyablePage, this);
    // The menu also filters the events of the five buttons, not just those of the page.
    for (CRadioButton* button : sfButtons())
        button->installEventFilter(menu);
}

// Leaves out the voice's name, which the page only shows.
QStringList PartCommonArpeggiator::copyExclusions() const
{
    return {"FEkVoiceCommon/kName"};
}

QStringList PartCommonArpeggiator::pasteExclusions() const
{
    return {"FEkMultiPartParam8/kArpTypeToVoiceSwitch"};
}

void PartCommonArpeggiator::widgetShowHide()
{
    const CEditorUpdateLock lock(*this);
    const bool multi = !voiceMode();
    const bool external = m_externalTempo.isOn();
    showIf(multi, {m_ui->onoffArpToVoiceSw, m_ui->onoffArpCommonSw, m_ui->listSyncQuantizeValue, m_ui->labelVoiceName});
    showIf(!external, {m_ui->dialTempo, m_ui->textTempo});
    // The label stands in for the tempo controls: either it or they are shown, never both.
    m_ui->labelTempoExternal->setVisible(external);
}

void PartCommonArpeggiator::updateMode()
{
    setBackgroundPicture(voiceMode() ? ":/img/editor/cukv_bak_voi_arp.png" : ":/img/editor/cukv_bak_arp.png");
    widgetShowHide();
    // The information text names the part only outside the voice mode, so it has to be made again
    // when the mode changes.
    arpSfTypeChanged();
}

// ---- The five arpeggios ----

QList<CRadioButton*> PartCommonArpeggiator::sfButtons() const
{
    // The position in this list is the arpeggio's index, from 0 to 4. flashSfTab() picks a button
    // by it, and the length gives the number of tabs in the background picture.
    return {m_ui->btnArp1, m_ui->btnArp2, m_ui->btnArp3, m_ui->btnArp4, m_ui->btnArp5};
}

void PartCommonArpeggiator::selectArpSf(int sf)
{
    const FilmStrip tabs(picture(":/img/editor/cukv_bak_arp_tab.png"), 1, static_cast<int>(sfButtons().size()));
    m_ui->selectArpBackground->setBackgroundPixmap(tabs.frame(0, sf));

    // The index counts from 0, the names of the parameters from 1: index 2 leads to names that end
    // in "Sf3".
    const QString number = QString::number(sf + 1);
    for (TMemProxy* proxy : std::initializer_list<TMemProxy*>{m_ui->dialVeloRate, m_ui->textVeloRate})
        proxy->setNamedAddress("FEkArpeggioPartParam8/kAssignVelocityRateOffsetSf" + number);
    for (TMemProxy* proxy : std::initializer_list<TMemProxy*>{m_ui->dialGateTime, m_ui->textGateTime})
        proxy->setNamedAddress("FEkArpeggioPartParam8/kAssignGateTimeRateOffsetSf" + number);
    m_sfType->setNamedAddress("FEkArpeggioPartParam16/kAssignTypeSf" + number);
    // The part is assigned last, so that it applies to the addresses just set. m_sfType belongs to
    // the page and not to sfBackground, so it gets a call of its own.
    memAPI->assignPartContext(m_ui->sfBackground, part);
    memAPI->assignPartContext(m_sfType, part);
}

void PartCommonArpeggiator::arpSfTypeChanged()
{
    // Not only a new type leads here, but also updateMode() and refresh(), so the type may not be
    // bound yet.
    if (!isBound(*m_sfType))
        return;
    const ArpeggioTexts texts(*memAPI, storedValue(*m_sfType));
    m_ui->labelBank->setText(texts.bank);
    m_ui->labelCategory->setText(texts.category);
    m_ui->labelSubCategory->setText(texts.subCategory);
    m_ui->labelNumber->setText(texts.number);
    m_ui->labelName->setText(texts.name);

    // Index 0 gives "ARP1" in voice mode; in multi mode, with part 0, it becomes "Part1 - ARP1".
    QString owner = QStringLiteral("ARP%1").arg(storedValue(*m_sf) + 1);
    if (!voiceMode())
        owner.prepend(QStringLiteral("Part%1 - ").arg(part + 1));
    setInfoText(
        *m_ui->labelArpLibrary,
        QStringLiteral("%1\n  %2\n  %3 : %4\n  %5\n").arg(owner, texts.category, texts.bank, texts.number, texts.name));
}

void PartCommonArpeggiator::showArpeggioLibraryMark(bool on)
{
    m_ui->openArpLibrary->setVisible(on);
}

// ---- Copying one arpeggio ----

// After a click on an arpeggio's button, "Copy" and "Paste" are about this arpeggio, else about the whole page.
void PartCommonArpeggiator::arpSfPressed()
{
    if (!mainWindow)
        return;
    mainWindow->setCopyPasteArea(ViewHost::CopyEditorPage);
    mainWindow->updateMenuEnable();
}

QList<TMemProxy*> PartCommonArpeggiator::sfValues() const
{
    // The order and the number of these values are the clipboard's format. One more value here
    // needs a larger sfFormatSize, or canPaste() turns down whatever copy() writes.
    return {m_sfType, m_ui->dialVeloRate, m_ui->dialGateTime};
}

bool PartCommonArpeggiator::canPaste()
{
    // A clipboard without this format gives an empty array, so the size is enough to tell whether
    // there is something to paste.
    return sfInClipboard().size() == sfFormatSize;
}

void PartCommonArpeggiator::copy()
{
    flashSfTab();
    QByteArray copied;
    QDataStream stream(&copied, QIODevice::WriteOnly);
    // QDataStream puts the highest byte first unless told otherwise. paste() has to set the same
    // order.
    stream.setByteOrder(QDataStream::LittleEndian);
    for (const TMemProxy* value : sfValues())
        stream << qint32(storedValue(*value));
    auto* data = new QMimeData;
    data->setData(sfFormat, copied);
    // The clipboard takes ownership of the data, so it is not deleted here.
    QGuiApplication::clipboard()->setMimeData(data);
    if (mainWindow)
        mainWindow->updateMenuEnable();
}

void PartCommonArpeggiator::paste()
{
    if (!canPaste())
        return;
    flashSfTab();
    QList<PartValue> before;
    for (const TMemProxy* value : sfValues())
        before.append({ValueAddress(value->element, value->parameter), value->channel});
    // Must come before the loop below: the step records the values as they are now, and after
    // storing these would be the pasted ones.
    pushUndoStep(*memAPI, before);

    QDataStream stream(sfInClipboard());
    stream.setByteOrder(QDataStream::LittleEndian);
    for (TMemProxy* value : sfValues()) {
        qint32 number = 0;
        stream >> number;
        storeValue(*value, number);
    }
}

void PartCommonArpeggiator::flashSfTab()
{
    const QWidget* tab = sfButtons()[storedValue(*m_sf)];
    // The frame becomes a child of the page, so the corner of the button is converted to the
    // page's coordinates.
    flashFrame(*this, {tab->mapTo(this, QPoint()), tab->size()});
}
