#include "mainEditor_addon/library_browser/LibraryVoice.h"
#include "memapi/editor_interface.h"
#include "widgets/value_fields/CNameEditor.h"

// Renaming the voices of the user's banks, right in the list.

namespace {

constexpr int nameLength = 20;

CNameEditor* makeNameEditor(QWidget* library)
{
    auto* editor = new CNameEditor(library);
    QFont font("CORDA KV font 7 Reg");
    font.setPixelSize(7);
    font.setStyleStrategy(QFont::PreferQuality);
    editor->setFont(font);
    editor->setBaseColor(QColor(204, 255, 255));
    editor->setTextColor(QColor(10, 14, 21));
    editor->setHighlightColor(QColor(0, 51, 153));
    editor->setHighlightedTextColor(QColor(0, 255, 255));
    editor->setFrame(false);
    editor->setMaxLength(nameLength);
    editor->installEventFilter(library);
    return editor;
}

} // namespace

bool LibraryVoice::isRenaming() const
{
    return m_nameEditor && !m_nameEditor->isHidden();
}

// Ends the renaming. False if the library was deleted while the user was asked something.
bool LibraryVoice::finishRenaming()
{
    const QPointer<LibraryVoice> self(this);
    if (isRenaming())
        nameEditorAccept();
    return self;
}

// Only the user's voices can be renamed, and an empty place has no name.
std::optional<QString> LibraryVoice::nameToEdit(const VoiceSlot& slot) const
{
    QString text;
    if (!m_memory || !m_memory->isUserBank(slot.bank) || m_memory->voiceName(slot.bank, slot.program, &text) != S_OK
        || text.isEmpty())
        return {};
    return text.section(':', -1);
}

void LibraryVoice::doRename(int item)
{
    const VoiceSlot slot = entries().value(item).slot;
    const std::optional<QString> name = nameToEdit(slot);
    if (!name || m_partOfDrag || isRenaming())
        return;
    m_renamed = slot;
    m_nameBefore = *name;
    setCovered(true);
    list().setCurrentItem(item);
    if (!m_nameEditor) {
        m_nameEditor = makeNameEditor(this);
        connect(m_nameEditor, &CNameEditor::abortEdit, this, &LibraryVoice::nameEditorAbort);
        // Queued, since the name editor is still busy with the key or click. The name editor is also the receiver,
        // because acceptTypedText() delivers the calls that wait for the field.
        connect(
            m_nameEditor, &CNameEditor::acceptEdit, m_nameEditor, [this] { finishRenaming(); }, Qt::QueuedConnection);
    }
    m_nameEditor->setGeometry(list().itemTextRect(item).translated(list().pos()).adjusted(-2, 0, 0, 0));
    m_nameEditor->setText(*name);
    m_nameEditor->raise();
    m_nameEditor->show();
    m_nameEditor->activateWindow();
    m_nameEditor->setFocus();
    m_nameEditor->selectAll(); // typing replaces the old name
}

void LibraryVoice::nameEditorAbort()
{
    m_nameEditor->hide();
    showArrived();
    setCovered(false);
    list().setFocus(Qt::OtherFocusReason);
}

void LibraryVoice::nameEditorAccept()
{
    const QString name = m_nameEditor->text();
    nameEditorAbort();
    if (name == m_nameBefore || nameToEdit(m_renamed) != m_nameBefore)
        return; // the device may have stored another voice there meanwhile
    const QPointer<LibraryVoice> self(this);
    const HRESULT result = waitFor([&memory = *m_memory, slot = m_renamed, name] {
        const HRESULT result = memory.renameVoice(slot.bank, slot.program, name);
        memory.sendQueuedContent();
        return result;
    });
    if (!self)
        return;
    showStored();
    if (result < S_OK)
        tellNotStored(m_window); // not queued, since the program may be about to end
}
