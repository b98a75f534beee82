#pragma once

#include <memory>

#include <QLineEdit>

#include "com/api.h"

class CMenuStyle;

namespace NS_Utilities {

// A line edit in the program's look: Escape brings back the text that it had when it got the focus.
class KV_API CCustomLineEdit : public QLineEdit {
    Q_OBJECT

public:
    CCustomLineEdit(QWidget* parent, const char* name);
    ~CCustomLineEdit() override;

signals:
    void abortEdit();
    void focusOut(); // Comes after editingFinished().

protected:
    virtual void giveUp(); // Is called after Escape.

    bool event(QEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void keyReleaseEvent(QKeyEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void contextMenuEvent(QContextMenuEvent* event) override;

private:
    bool canPaste() const;

    QString textAtFocusIn;
    std::unique_ptr<CMenuStyle> menuStyle;
    bool menuIsOpen = false;
    bool escapeIsDown = false;
};

// Ends all editing of text, in every window, as if each field had lost the focus. Also does what the fields have
// queued, which can open a question.
KV_API void acceptTypedText();
KV_API bool isTextBeingTyped(); // True only after the first change of the text.

} // namespace NS_Utilities
