#pragma once

#include <optional>

#include <QAbstractSlider>
#include <QPixmap>

#include "widgets/foundation/bound_widget.h"
#include "widgets/foundation/hidden_drag.h"
#include "widgets/foundation/wheel_notches.h"

namespace NS_Utilities {
class CNumEdit;
class CStrEdit;
class CValueEdit;
} // namespace NS_Utilities

// Shows a value as text. The user drags it up and down with a hidden pointer, or double-clicks to type.
class KV_API CTextSlider : public BoundWidget<QAbstractSlider> {
    Q_OBJECT
    KV_BOUND_WIDGET
    Q_PROPERTY(TEditType editType READ editType WRITE setEditType)
    Q_PROPERTY(bool editable READ editable WRITE setEditable)
    Q_PROPERTY(bool useTableId READ useTableId WRITE setUseTableId)
    Q_PROPERTY(bool enableFocusRect READ enableFocusRect WRITE setEnableFocusRect)
    Q_PROPERTY(bool convertK READ convertK WRITE setConvertK)
    Q_PROPERTY(bool trim READ trim WRITE setTrim)
    Q_PROPERTY(QString trimLabel READ trimLabel WRITE setTrimLabel)
    Q_PROPERTY(QString formatLabel READ formatLabel WRITE setFormatLabel)
    Q_PROPERTY(QString matchLabel READ matchLabel WRITE setMatchLabel)
    Q_PROPERTY(int matchValue READ matchValue WRITE setMatchValue)
    Q_PROPERTY(int rangeDiv READ rangeDiv WRITE setRangeDiv)
    Q_PROPERTY(int rangeOffset READ rangeOffset WRITE setRangeOffset)
    Q_PROPERTY(QColor foregroundColor READ foregroundColor WRITE setForegroundColor)
    Q_PROPERTY(QColor backgroundColor READ backgroundColor WRITE setBackgroundColor)
    Q_PROPERTY(QPixmap backgroundPixmap READ backgroundPixmap WRITE setBackgroundPixmap)
    Q_PROPERTY(Qt::Alignment alignment READ alignment WRITE setAlignment)
    Q_PROPERTY(QString replaceBefore READ replaceBefore WRITE setReplaceBefore)
    Q_PROPERTY(QString replaceAfter READ replaceAfter WRITE setReplaceAfter)
    Q_PROPERTY(QString editStrRule READ editStrRule WRITE setEditStrRule)
    Q_PROPERTY(QString evaluateRemove READ evaluateRemove WRITE setEvaluateRemove)
    Q_PROPERTY(Qt::CaseSensitivity caseSensitivity READ caseSensitivity WRITE setCaseSensitivity)
    Q_PROPERTY(int tableId READ tableId WRITE setTableId)
    Q_PROPERTY(QString undoNamedAddressList READ undoNamedAddressList WRITE setUndoNamedAddressList)

public:
    enum TEditType { editNumber, editString };
    Q_ENUM(TEditType)

    using LookupFunction = void (*)(QString& text, int value);

    explicit CTextSlider(QWidget* parent = nullptr);

    QSize sizeHint() const override { return {50, 13}; }
    QSize minimumSizeHint() const override { return {0, 0}; }
    void repaintScreenPrimitive(QPainter& painter) override;

    void stringForValue(int value, QString& text) const;
    double editValue(int value) const; // The number in the value's text.

    bool isEditing() const { return m_openEditor; }
    void acceptEditing();
    void abortEditing();

    TEditType editType() const { return m_editType; }
    bool editable() const { return m_editable; }
    bool useTableId() const { return m_useTableId; }
    bool enableFocusRect() const { return m_enableFocusRect; }
    bool convertK() const { return m_convertK; }
    bool trim() const { return m_trim; }
    QString trimLabel() const { return m_trimLabel; }
    QString formatLabel() const { return m_formatLabel; }
    QString valueLabel() const { return m_valueLabel; }
    QString matchLabel() const { return m_matchLabel; }
    int matchValue() const { return m_matchValue; }
    int rangeDiv() const { return m_rangeDiv; }
    int rangeOffset() const { return m_rangeOffset; }
    QColor foregroundColor() const { return m_foregroundColor; }
    QColor backgroundColor() const { return m_backgroundColor; }
    QPixmap backgroundPixmap() const { return m_backgroundPixmap; }
    Qt::Alignment alignment() const { return m_alignment; }
    QString replaceBefore() const { return m_replaceBefore; }
    QString replaceAfter() const { return m_replaceAfter; }
    QString editStrRule() const { return m_editStrRule; }
    QString evaluateRemove() const { return m_evaluateRemove; }
    Qt::CaseSensitivity caseSensitivity() const { return m_caseSensitivity; }
    int tableId() const { return m_tableId; }
    QString undoNamedAddressList() const { return m_undoAddresses.text(); }

    // A value's text comes from the lookup function, the match label, the parameter or the format.
    void setLookupFunc(LookupFunction function) { change(m_lookupFunction, function); }
    void setMatchLabel(const QString& label) { change(m_matchLabel, label); } // The text of the match value.
    void setMatchValue(int value) { change(m_matchValue, value); }
    void setTableId(int tableId) { change(m_tableId, tableId); }
    void setFormatLabel(const QString& format) { change(m_formatLabel, format); } // A printf format.
    void setValueLabel(const QString& label) { m_valueLabel = label; }
    // A pattern in each of these texts that replaceAfter replaces.
    void setReplaceBefore(const QString& pattern) { change(m_replaceBefore, pattern); }
    void setReplaceAfter(const QString& replacement) { change(m_replaceAfter, replacement); }

    // A typed number is looked up in the texts of the values, or it is (value + offset) / divisor.
    void setEditable(bool editable) { m_editable = editable; }
    void setEditType(TEditType type) { m_editType = type; }
    void setUseTableId(bool inTexts) { m_useTableId = inTexts; }
    void setRangeDiv(int divisor) { m_rangeDiv = divisor; }
    void setRangeOffset(int offset) { m_rangeOffset = offset; }
    void setConvertK(bool convert) { m_convertK = convert; } // True: a text such as "2.5k" means 2500.
    // A pattern that typed texts have to match.
    void setEditStrRule(const QString& pattern) { m_editStrRule = pattern; }
    // A pattern for the parts of texts that don't count when a typed text is looked up.
    void setEvaluateRemove(const QString& pattern) { m_evaluateRemove = pattern; }
    void setCaseSensitivity(Qt::CaseSensitivity sensitivity) { change(m_caseSensitivity, sensitivity); }

    void setAlignment(Qt::Alignment alignment) { change(m_alignment, alignment); }
    void setTrim(bool trim) { change(m_trim, trim); }
    void setTrimLabel(const QString& label) { change(m_trimLabel, label); }
    void setForegroundColor(const QColor& color) { change(m_foregroundColor, color); }
    void setBackgroundColor(const QColor& color) { change(m_backgroundColor, color); }
    void setBackgroundPixmap(const QPixmap& pixmap) { change(m_backgroundPixmap, pixmap); }
    void setEnableFocusRect(bool enable) { change(m_enableFocusRect, enable); }

    void setUndoNamedAddressList(const QString& namedAddresses) { m_undoAddresses.setText(namedAddresses); }

public slots:
    void acceptNum(double number);
    void acceptStr(const QString& text);
    void abortEdit();

protected slots:
    void updateValue();

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void keyReleaseEvent(QKeyEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void hideEvent(QHideEvent* event) override;

private:
    template <class Value> void change(Value& member, const Value& value)
    {
        member = value;
        redraw();
    }

    QString text() const; // The text of the present value.
    QRegularExpression pattern(const QString& pattern) const;
    void editAsNumber();
    QStringList typableTexts() const;
    std::optional<double> shownNumber(int value) const; // The number in the value's text, if it has one.
    void editAsText();
    int valueOf(double number) const;
    void takeTypedValue(int value);

    LookupFunction m_lookupFunction = nullptr;
    QString m_matchLabel;
    int m_matchValue = 0;
    int m_tableId = 0;
    QString m_formatLabel;
    QString m_valueLabel;
    QString m_replaceBefore;
    QString m_replaceAfter;

    bool m_editable = false;
    TEditType m_editType = editNumber;
    bool m_useTableId = true;
    int m_rangeDiv = 1;
    int m_rangeOffset = 0;
    bool m_convertK = false;
    QString m_editStrRule;
    QString m_evaluateRemove;
    Qt::CaseSensitivity m_caseSensitivity = Qt::CaseSensitive;

    Qt::Alignment m_alignment = Qt::AlignLeft | Qt::AlignVCenter;
    bool m_trim = false;
    QString m_trimLabel = QStringLiteral("...");
    QColor m_foregroundColor;
    QColor m_backgroundColor;
    QPixmap m_backgroundPixmap;
    bool m_enableFocusRect = false;

    UndoAddresses m_undoAddresses{this};
    NS_Utilities::CNumEdit* m_numberEditor = nullptr; // null until the first edit
    NS_Utilities::CStrEdit* m_textEditor = nullptr;
    NS_Utilities::CValueEdit* m_openEditor = nullptr;
    HiddenDrag m_drag{*this};
    WheelNotches m_wheelNotches;
};
