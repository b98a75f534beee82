#include "mainEditor_addon/library_browser/LibraryVoice.h"
#include "mainEditor_addon/shell/window_values.h"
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

void LibraryVoice::finishRenaming()
{
    if (isRenaming())
        nameEditorAccept();
}

// Only the user's voices can be renamed, and an empty place has no name.
std::optional<QString> LibraryVoice::nameToEdit() const
{
    if (!m_memory || m_renamedItem < 0 || m_renamedItem >= entries().size())
        return {};
    const auto [bank, program] = entries()[m_renamedItem].slot;
    QString text;
    if (!m_memory->isUserBank(bank) || m_memory->voiceName(bank, program, &text) != S_OK || text.isEmpty())
        return {};
    return text.section(':', -1);
}

bool LibraryVoice::canRenameAt(const QPoint& globalPosition)
{
    const QPoint position = list().mapFromGlobal(globalPosition);
    m_renamedItem = list().itemAt(position);
    return nameToEdit() && list().itemTextRect(m_renamedItem).contains(position);
}

void LibraryVoice::doRename(int item)
{
    if (item >= 0)
        m_renamedItem = item;
    const std::optional<QString> name = nameToEdit();
    if (!name || m_isDragging)
        return;
    setCovered(true);
    list().setCurrentItem(m_renamedItem);
    if (!m_nameEditor) {
        m_nameEditor = makeNameEditor(this);
        connect(m_nameEditor, &CNameEditor::abortEdit, this, &LibraryVoice::nameEditorAbort);
        // Queued, since the editor still has to leave the key or click.
        connect(m_nameEditor, &CNameEditor::acceptEdit, this, &LibraryVoice::finishRenaming, Qt::QueuedConnection);
    }
    m_nameEditor->setGeometry(list().itemTextRect(m_renamedItem).translated(list().pos()).adjusted(-2, 0, 0, 0));
    m_nameEditor->setText(*name);
    m_nameEditor->raise();
    m_nameEditor->show();
    m_nameEditor->activateWindow();
    m_nameEditor->setFocus();
}

void LibraryVoice::nameEditorAbort()
{
    m_nameEditor->hide();
    setCovered(false);
    list().setFocus(Qt::OtherFocusReason);
}

// The part plays the voice, gets the new name, and is stored where the voice was. If it played another one, that would
// replace the voice.
void LibraryVoice::nameEditorAccept()
{
    const QString name = m_nameEditor->text();
    nameEditorAbort();
    if (!nameToEdit())
        return;
    const QPointer<LibraryVoice> self(this);
    const int part = m_part;
    const VoiceSlot slot = entries()[m_renamedItem].slot;
    const bool isStored =
        load(part, slot) && waitFor([&memory = *m_memory, part, slot, name] {
            constexpr ValueAddress address = "kVoiceCommon/kName";
            memory.MAPI_setStringParam(address.element, address.parameter, static_cast<short>(part), name);
            return (memory.isVoiceMode() ? memory.storeVoice(slot.bank, slot.program)
                                         : memory.storePartVoice(part, slot.bank, slot.program))
                   == S_OK;
        });
    if (self)
        showStored(isStored);
}
