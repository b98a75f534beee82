#include "utilities/edit/value_edit.h"

#include "utilities/edit/line_edit.h"

using namespace NS_Utilities;

namespace {

// All editors of a widget share one box.
const QString boxName = QStringLiteral("private.drevan/fw/dynamic_edit_control");

CCustomLineEdit* boxOf(QWidget* widget)
{
    if (auto* box = widget->findChild<CCustomLineEdit*>(boxName, Qt::FindDirectChildrenOnly))
        return box;
    auto* box = new CCustomLineEdit(widget, boxName.toUtf8());
    box->hide();
    box->setFrame(false);
    box->setFocusPolicy(Qt::ClickFocus);
    box->setAlignment(Qt::AlignCenter);
    return box;
}

} // namespace

CValueEdit::CValueEdit(QWidget* widget, const char* name) : QObject(widget)
{
    setObjectName(QString::fromUtf8(name));
}

void CValueEdit::openBox(const QString& text, int maxLength, const QValidator* validator)
{
    auto* widget = qobject_cast<QWidget*>(parent());
    if (!widget)
        return;
    CCustomLineEdit* shared = boxOf(widget);
    if (box)
        closeBox();
    else if (shared->isVisible())
        emit shared->abortEdit(); // ends the edit of another editor

    box = shared;
    QPalette palette = widget->palette();
    palette.setColor(QPalette::Base, background);
    if (foreground.alpha() > 0)
        palette.setColor(QPalette::Text, foreground);
    box->setPalette(palette);
    box->setMaxLength(maxLength);
    box->setValidator(validator);
    box->setText(text);
    box->setGeometry(widget->rect());

    connect(box, &QLineEdit::editingFinished, this, &CValueEdit::acceptInput);
    connect(box, &CCustomLineEdit::abortEdit, this, &CValueEdit::abortInput);
    // If the box is still open at this signal, editingFinished() didn't come: the text is not acceptable.
    connect(box, &CCustomLineEdit::focusOut, this, &CValueEdit::abortInput);

    box->show();
    box->setFocus();
    box->selectAll();
}

// Silences the box first: losing the focus would finish the edit a second time.
void CValueEdit::closeBox()
{
    CCustomLineEdit* open = box;
    box = nullptr;
    open->disconnect(this);
    if (open->window()->focusWidget() == open) // The window may not be the active one.
        open->parentWidget()->setFocus();
    open->hide();
}

void CValueEdit::acceptInput()
{
    if (!box || !box->isVisible())
        return;
    const QString text = box->text();
    closeBox();
    propose(text);
}

void CValueEdit::abortInput()
{
    if (!box)
        return;
    closeBox();
    emit aborted();
}
