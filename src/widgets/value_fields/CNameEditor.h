#pragma once

#include <optional>

#include <QColor>

#include "utilities/edit/line_edit.h"
#include "widgets/foundation/bound_widget.h"

class ModelServiceIMemAPI;

// A line edit for a name that the device keeps as a text. Return or a click elsewhere writes the name, as one undo
// step. Escape ends the edit without a change, and so does a new name from elsewhere.
class KV_API CNameEditor : public NS_Utilities::CCustomLineEdit, public TMemProxy {
    Q_OBJECT
    KV_BOUND_WIDGET
    Q_PROPERTY(TrancateMode trancateMode READ trancateMode WRITE setTrancateMode)
    Q_PROPERTY(QColor baseColor READ baseColor WRITE setBaseColor)
    Q_PROPERTY(QColor textColor READ textColor WRITE setTextColor)
    Q_PROPERTY(QColor highlightColor READ highlightColor WRITE setHighlightColor)
    Q_PROPERTY(QColor highlightedTextColor READ highlightedTextColor WRITE setHighlightedTextColor)

public:
    // The spaces that are not shown. They stay in the stored name.
    enum TrancateMode { TrancateNone, TrancateLeftSpaces, TrancateRightSpaces, TrancateBothSpaces };
    Q_ENUM(TrancateMode)

    explicit CNameEditor(QWidget* parent = nullptr, const char* name = nullptr);

    void connectMemAPI() override { watchValue(*this); }
    bool isEditing() const { return m_editing; }

    TrancateMode trancateMode() const { return m_trancateMode; }
    QColor baseColor() const { return palette().color(QPalette::Base); }
    QColor textColor() const { return palette().color(QPalette::Text); }
    QColor highlightColor() const { return palette().color(QPalette::Highlight); }
    QColor highlightedTextColor() const { return palette().color(QPalette::HighlightedText); }

    void setTrancateMode(TrancateMode mode) { m_trancateMode = mode; }
    void setBaseColor(const QColor& color) { setColor(QPalette::Base, color); }
    void setTextColor(const QColor& color) { setColor(QPalette::Text, color); }
    void setHighlightColor(const QColor& color) { setColor(QPalette::Highlight, color); }
    void setHighlightedTextColor(const QColor& color) { setColor(QPalette::HighlightedText, color); }

public slots:
    void setText(const QString& text); // Shows and stores the text.
    void finishEditing();
    void forceAbort();

signals:
    void acceptEdit();

protected:
    void giveUp() override;
    void keyPressEvent(QKeyEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void dropEvent(QDropEvent* event) override;
    void enterEvent(QEnterEvent* event) override;
    void leaveEvent(QEvent* event) override;

private:
    ModelServiceIMemAPI* names() const; // null: the line is bound to no name.
    std::optional<QString> storedName() const;
    void showStoredName();
    void showName(const QString& name);
    void leave();
    void setColor(QPalette::ColorRole role, const QColor& color);

    bool m_editing = false;
    QString m_shownName; // the text before the edit
    TrancateMode m_trancateMode = TrancateNone;
};
