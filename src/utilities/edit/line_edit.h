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
    void focusOut(); // after editingFinished()

protected:
    virtual void giveUp(); // after Escape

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

// What is typed counts when the field loses the focus. So does this, in every window and for whatever is being typed.
// What a field has queued for itself is done, too; it can ask people something.
KV_API void acceptTypedText();
KV_API bool isTextBeingTyped(); // not before the first change

} // namespace NS_Utilities
