#include "widgets/value_fields/CNameEditor.h"

#include <QKeyEvent>
#include <QRegularExpressionValidator>

#include "memapi/model_service_interface.h"
#include "memapi/param_info.h"
#include "utilities/threads.h"

namespace {

// Accepts the characters that a name can have in the device, so no colon. Line ends, tabs and other blanks in a pasted
// text become spaces.
class NameCharacters : public QRegularExpressionValidator {
public:
    explicit NameCharacters(QObject* parent) : QRegularExpressionValidator(QRegularExpression("[ !-9;-~]*"), parent) {}

    State validate(QString& name, int& position) const override
    {
        for (QChar& character : name)
            if (character.isSpace())
                character = ' ';
        return QRegularExpressionValidator::validate(name, position);
    }
};

// Whether the focus comes back by itself, after a menu or another window.
bool onlyForMoment(const QFocusEvent* event)
{
    return event->reason() == Qt::PopupFocusReason || event->reason() == Qt::ActiveWindowFocusReason;
}

} // namespace

CNameEditor::CNameEditor(QWidget* parent, const char* name) : CCustomLineEdit(parent, name)
{
    setFocusPolicy(Qt::ClickFocus);
    setTextMargins(4, 0, 0, 0); // Keeps the text off the edge of the frame behind it.
    setValidator(new NameCharacters(this));
}

ModelServiceIMemAPI* CNameEditor::names() const
{
    return isBound(*this) ? dynamic_cast<ModelServiceIMemAPI*>(memApi) : nullptr;
}

std::optional<QString> CNameEditor::storedName() const
{
    QString name;
    ModelServiceIMemAPI* const names = this->names();
    if (!names || names->MAPI_getStringParam(element, parameter, channel, name) != S_OK)
        return {};
    return name;
}

void CNameEditor::setText(const QString& text)
{
    // Shows the text first: if the memory stores another one, that replaces it.
    showName(text);
    ModelServiceIMemAPI* const names = this->names();
    if (!names || storedName() == text)
        return;
    names->MAPI_save4undo(this);
    names->MAPI_setStringParam(element, parameter, channel, text);
}

void CNameEditor::showStoredName()
{
    if (const auto name = storedName())
        showName(*name);
}

void CNameEditor::showName(const QString& name)
{
    static const QRegularExpression leftSpaces("^\\s+(?=\\S)");
    static const QRegularExpression rightSpaces("(?<=\\S)\\s+$");
    QString shown = name;
    if (m_trancateMode == TrancateLeftSpaces)
        shown.remove(leftSpaces);
    else if (m_trancateMode == TrancateRightSpaces)
        shown.remove(rightSpaces);
    else if (m_trancateMode == TrancateBothSpaces)
        shown = shown.trimmed();
    CCustomLineEdit::setText(shown);
    m_shownName = shown;
}

void CNameEditor::finishEditing()
{
    m_editing = false;
    // An unchanged text isn't stored, since the stored name may have spaces that are not shown.
    if (text() != m_shownName)
        setText(text());
    emit acceptEdit();
}

void CNameEditor::forceAbort()
{
    m_editing = false;
    emit abortEdit();
    showStoredName();
}

void CNameEditor::leave()
{
    clearFocus();
    if (parentWidget())
        parentWidget()->setFocus(Qt::OtherFocusReason);
}

void CNameEditor::process(const Q_UINT8* data, int operation, Q_UINT32)
{
    if (!NS_Utilities::mainThreadRunning() || !names())
        return;
    if (operation == ProxyOperation::Copy) {
        const auto name = storedName();
        if (name && data)
            TParamInfoWriter(*this, QVariant(*name), streamOf(data));
        return;
    }
    if (m_editing && operation == ProxyOperation::ValueChanged) {
        forceAbort();
        leave();
    } else if (!m_editing) {
        showStoredName();
    }
}

void CNameEditor::keyPressEvent(QKeyEvent* event)
{
    if (m_editing && (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)) {
        finishEditing();
        leave();
    }
    CCustomLineEdit::keyPressEvent(event);
}

// Shows the stored name, which may have changed since the edit began.
void CNameEditor::giveUp()
{
    if (!m_editing)
        return;
    forceAbort();
    leave();
}

void CNameEditor::focusInEvent(QFocusEvent* event)
{
    m_editing = true;
    CCustomLineEdit::focusInEvent(event);
}

void CNameEditor::focusOutEvent(QFocusEvent* event)
{
    if (onlyForMoment(event))
        return;
    if (m_editing)
        finishEditing();
    CCustomLineEdit::focusOutEvent(event);
}

// Stores a dropped text at once. Without the focus, nothing else would end this edit.
void CNameEditor::dropEvent(QDropEvent* event)
{
    CCustomLineEdit::dropEvent(event);
    if (!m_editing)
        finishEditing();
}

void CNameEditor::enterEvent(QEnterEvent* event)
{
    CCustomLineEdit::enterEvent(event);
    showInformation();
}

void CNameEditor::leaveEvent(QEvent* event)
{
    CCustomLineEdit::leaveEvent(event);
    hideInformation();
}

void CNameEditor::setColor(QPalette::ColorRole role, const QColor& color)
{
    QPalette colors = palette();
    colors.setBrush(QPalette::All, role, color);
    setPalette(colors);
}
