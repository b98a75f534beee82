/*
 * Stores the voice of one part in a user bank, under a name typed in the window. attach() fixes
 * the part and the kind of its voice and builds the list of places; selectChanged() then shows the
 * store button just while a place is chosen and the kind is still the same. accept() takes Return
 * and the button: it ends an edit of the name, or asks whether the place may be replaced and calls
 * store(). The question can take time, so accept() checks afterwards that window, button and place
 * are unchanged.
 */
#include "import_store_addon/StoreVoice.h"

#include <QKeyEvent>
#include <QPointer>

#include "console/foundation/wait_cursor.h"
#include "console/library/voice_change.h"
#include "console/name_map/value_at.h"
#include "import_store_addon/StoreUserBankList.h"
#include "memapi/editor_interface.h"
#include "memapi/notifiers.h"
#include "widgets/library_list/CLibraryList.h"

#include "ui_storeSuperClass.h"

namespace {

constexpr QPoint placesPlace(79, 98);

constexpr ValueAddress selectedPart = "kEditorState/kSelectPart";
constexpr ValueAddress voiceType = "kVoiceCommon/kType";

} // namespace

StoreVoice::StoreVoice(IClientServices* services)
    : ModalWindow(services, EndsCompareAndLibraries | FollowsPart), m_form(std::make_unique<Ui::storeSuperClass>())
{
    m_form->setupUi(this);
    m_form->btnStore->hide();
    m_form->frameEnter->hide();
    connect(m_form->btnClose, &QAbstractButton::clicked, this, &QWidget::close);
    connect(m_form->btnStore, &QAbstractButton::clicked, this, &StoreVoice::accept);
    setStart(*m_form->frameEnter, [this] { accept(); });
}

StoreVoice::~StoreVoice() = default;

void StoreVoice::attach()
{
    // Read before the type, which is looked up for this part.
    m_part = valueAt(*memory(), selectedPart);
    m_type = valueAt(*memory(), voiceType, m_part);
    closeWithMode("00kEditorState/kModeOnHardwareSide");
    // This can reach selectChanged() before the places exist, which is why it tests m_places.
    CSimpleNotifier::Create(*memory(), this, "FEkVoiceCommon/kType", m_part, SLOT(selectChanged()));

    m_form->storeNameEdit->setNamedAddress("FEkVoiceCommon/kName");
    memory()->assignPartContext(m_form->storeNameEdit, m_part);

    m_places = new StoreUserBankList(this, *memory(), m_part);
    m_places->move(placesPlace);
    m_places->show();
    for (QWidget* widget : QWidgetList{this, m_form->storeBackground, m_form->btnStore})
        widget->setFocusProxy(&m_places->list()); // Return would store at a place that the arrow keys couldn't change
    connect(m_places, &UserBankList::selectChanged, this, &StoreVoice::selectChanged);
    // The list chose its place while it was being built, before the connection above, so the
    // button has to be brought up to date by hand.
    selectChanged();
}

void StoreVoice::selectChanged()
{
    // The places were picked for the kind of voice at opening. If the part gets a voice of the
    // other kind, they don't fit and storing is off.
    const bool isPossible =
        m_places && m_places->currentItemBankProgram() && valueAt(*memory(), voiceType, m_part) == m_type;
    m_form->btnStore->setVisible(isPossible);
    m_form->frameEnter->setVisible(isPossible);
}

// Tab leads from the places to the name, and back.
bool StoreVoice::focusNextPrevChild(bool)
{
    // Focus given to the window goes on to the list of places, its focus proxy. The direction
    // doesn't matter with two stops.
    QWidget* const name = m_form->storeNameEdit;
    (name->hasFocus() ? this : name)->setFocus(Qt::TabFocusReason);
    return true;
}

// Typed text always goes into the name. Otherwise Return would store the voice under the old name.
void StoreVoice::keyPressEvent(QKeyEvent* event)
{
    if (!isTyped(*event) || !event->text().front().isPrint()) {
        ModalWindow::keyPressEvent(event);
        return;
    }
    m_form->storeNameEdit->setFocus(Qt::OtherFocusReason);
    // With everything selected, the typed character replaces the old name instead of being added
    // to it.
    m_form->storeNameEdit->selectAll();
    m_form->storeNameEdit->insert(event->text());
}

// While the name is being edited, the keys belong to its field.
void StoreVoice::accept()
{
    if (m_form->storeNameEdit->isEditing()) {
        // The first Return only ends the edit and goes back to the places; it takes a second one
        // to store.
        m_form->storeNameEdit->finishEditing();
        setFocus(Qt::OtherFocusReason);
        return;
    }
    if (!m_form->btnStore->isVisible())
        return;
    const QPointer<StoreVoice> self(this); // the device can close it meanwhile
    // A copy, because the choice can move while the question is open. It is compared with the
    // current place below.
    const VoiceSlot place = *m_places->currentItemBankProgram();
    QString name;
    memory()->partVoiceDisplayString(m_part, &name);
    HRESULT result = memory()->mayReplaceVoices({{place, {name.toLatin1(), {}}}});
    // Kept now, since result may be overwritten by that of store().
    const bool isUnanswered = result < S_OK; // the device doesn't tell what it has there
    if (self)
        m_places->followVoice();
    // Stores just what was asked about: if followVoice() has moved the choice or the button has
    // gone, the answer no longer applies.
    if (result == S_OK && self && m_form->btnStore->isVisible() && m_places->currentItemBankProgram() == place)
        result = store(place);
    else if (result >= S_OK)
        return;
    if (!self)
        return;
    m_places->showNames(); // The voice may be stored in the editor only.
    const QString reason = result == ZebIMemAPI::storedOnlyInEditor
                               ? tr("Only the editor has stored the voice, since the device does not answer.")
                           : isUnanswered ? tr("The voice could not be stored, since the device does not answer.")
                                          : tr("The voice could not be stored.");
    closeIfDone(result, tr("%1 The part still has it as you edited it.").arg(reason));
}

HRESULT StoreVoice::store(const VoiceSlot& place)
{
    const WaitCursor cursor;
    ZebIMemAPI& memory = *this->memory();
    const int part = m_part;
    // In voice mode the voice is stored without naming a part; otherwise the part has to be given.
    const HRESULT stored = memory.isVoiceMode() ? memory.storeVoice(place.bank, place.program)
                                                : memory.storePartVoice(part, place.bank, place.program);
    // Any other result, storedOnlyInEditor included, leaves the edit mark and the undo steps, as
    // the part still counts as edited.
    if (stored != S_OK)
        return stored;
    setValueAt(memory, "kEditFlag/kVoice", 0, part);
    memory.MAPI_flushUndoBuffers();
    return S_OK;
}

void StoreVoice::modeChanged()
{
    // Has to come before close(), so that the typed name is dropped first.
    m_form->storeNameEdit->forceAbort(); // The name was meant for the voice of the old mode.
    close();
}
