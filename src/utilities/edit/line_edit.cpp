#include "utilities/edit/line_edit.h"

#include <algorithm>
#include <utility>

#include <QApplication>
#include <QClipboard>
#include <QContextMenuEvent>
#include <QMenu>
#include <QPointer>
#include <QRegularExpressionValidator>

#include "utilities/menus/menu_style.h"

using namespace NS_Utilities;

namespace {

// Whether the focus comes back by itself, when a menu closes or the window becomes active again.
bool onlyForMoment(const QFocusEvent* event)
{
    return event->reason() == Qt::PopupFocusReason || event->reason() == Qt::ActiveWindowFocusReason;
}

} // namespace

CCustomLineEdit::CCustomLineEdit(QWidget* parent, const char* name)
    : QLineEdit(parent), menuStyle(std::make_unique<CMenuStyle>())
{
    setObjectName(QString::fromUtf8(name));
}

CCustomLineEdit::~CCustomLineEdit() = default;

// Some keys edit the text or end the edit, but Qt would let the window's commands have them.
bool CCustomLineEdit::event(QEvent* event)
{
    const auto isForText = [](const QKeyEvent& key) {
        return key.matches(QKeySequence::DeleteEndOfWord) || key.matches(QKeySequence::DeleteStartOfWord)
               || key.key() == Qt::Key_Escape;
    };
    if (event->type() != QEvent::ShortcutOverride || !isForText(static_cast<QKeyEvent&>(*event)))
        return QLineEdit::event(event);
    event->accept();
    return true;
}

void CCustomLineEdit::keyPressEvent(QKeyEvent* event)
{
    escapeIsDown = event->key() == Qt::Key_Escape;
    QLineEdit::keyPressEvent(event);
}

// Escape ends the edit at its release. If the field went at the press, the held key would repeat in the window. An
// Escape that was pressed elsewhere, such as in a menu, doesn't count.
void CCustomLineEdit::keyReleaseEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Escape && !event->isAutoRepeat() && std::exchange(escapeIsDown, false))
        giveUp();
    QLineEdit::keyReleaseEvent(event);
}

void CCustomLineEdit::giveUp()
{
    setText(textAtFocusIn);
    emit abortEdit();
}

void CCustomLineEdit::focusInEvent(QFocusEvent* event)
{
    if (!onlyForMoment(event))
        textAtFocusIn = text();
    QLineEdit::focusInEvent(event);
}

void CCustomLineEdit::focusOutEvent(QFocusEvent* event)
{
    // On some systems the context menu becomes the active window. That must not end the edit.
    const QSignalBlocker quiet(menuIsOpen ? this : nullptr);
    escapeIsDown = false;
    QLineEdit::focusOutEvent(event);
    if (!onlyForMoment(event))
        emit focusOut();
}

bool CCustomLineEdit::canPaste() const
{
    QString text = QGuiApplication::clipboard()->text();
    int position = 0;
    if (qobject_cast<const QRegularExpressionValidator*>(validator()))
        return !text.isNull() && validator()->validate(text, position) == QValidator::Acceptable;
    if (qobject_cast<const QDoubleValidator*>(validator()))
        return validator()->validate(text, position) == QValidator::Acceptable;
    return true;
}

void CCustomLineEdit::contextMenuEvent(QContextMenuEvent* event)
{
    const QPointer<QMenu> menu = new QMenu(this);
    menuStyle->applyTo(*menu);
    const auto add = [&](const char* text, const char* slot, const char* shortcut, bool enabled) {
        menu->addAction(QCoreApplication::translate("CCustomLineEdit", text), QKeySequence(QLatin1String(shortcut)),
                        this, slot)
            ->setEnabled(enabled);
    };
    add("&Undo", SLOT(undo()), "Ctrl+Z", isUndoAvailable());
    add("&Redo", SLOT(redo()), "Ctrl+Y", isRedoAvailable());
    menu->addSeparator();
    add("Cu&t", SLOT(cut()), "Ctrl+X", hasSelectedText());
    add("&Copy", SLOT(copy()), "Ctrl+C", hasSelectedText());
    add("&Paste", SLOT(paste()), "Ctrl+V", canPaste());

    setCursor(Qt::ArrowCursor);
    menuIsOpen = true;
    menu->exec(event->globalPos());
    if (!menu) // Line edit and menu were deleted meanwhile.
        return;
    menuIsOpen = false;
    setCursor(Qt::IBeamCursor);
    activateWindow();
    setFocus();
    delete menu;
}

void NS_Utilities::acceptTypedText()
{
    QList<QPointer<QLineEdit>> fields;
    for (const QWidget* window : QApplication::topLevelWidgets()) {
        const QPointer<QLineEdit> field = qobject_cast<QLineEdit*>(window->focusWidget());
        if (field && !field->hasFocus()) { // In a window that isn't active, clearFocus() sends no event.
            QFocusEvent left(QEvent::FocusOut, Qt::OtherFocusReason);
            QCoreApplication::sendEvent(field, &left);
        }
        if (field)
            field->clearFocus();
        fields.append(field);
    }
    // Some fields have queued their work with the text. It can wait for the device, and windows may be deleted
    // meanwhile.
    for (const QPointer<QLineEdit>& field : fields)
        if (field)
            QCoreApplication::sendPostedEvents(field, QEvent::MetaCall);
}

bool NS_Utilities::isTextBeingTyped()
{
    return std::ranges::any_of(QApplication::topLevelWidgets(), [](const QWidget* window) {
        const auto* field = qobject_cast<QLineEdit*>(window->focusWidget());
        return field && field->isVisible() && field->isModified();
    });
}
