#pragma once

#include <QLabel>
#include <QPointer>

#include "widgets/foundation/bound_widget.h"

namespace NS_Utilities {
class CNumEdit;
}

// Shows a value's text, or any other text, over a colour or a picture. A double click on an editable label opens a
// number editor. The page has to store the number that valueChanged() brings.
class KV_API CLabelDisplay : public BoundWidget<QLabel> {
    Q_OBJECT
    KV_BOUND_WIDGET
    Q_PROPERTY(int tableId READ tableId WRITE setTableId)
    Q_PROPERTY(QString undoNamedAddressList READ undoNamedAddressList WRITE setUndoNamedAddressList)
    Q_PROPERTY(bool editable READ editable WRITE setEditable)
    Q_PROPERTY(QString editFormat READ editFormat WRITE setEditFormat)
    Q_PROPERTY(int lineSpace READ lineSpace WRITE setLineSpace)
    Q_PROPERTY(bool trim READ trim WRITE setTrim)
    Q_PROPERTY(QString trimLabel READ trimLabel WRITE setTrimLabel)
    Q_PROPERTY(QColor foregroundColor READ foregroundColor WRITE setForegroundColor)
    Q_PROPERTY(QColor backgroundColor READ backgroundColor WRITE setBackgroundColor)
    Q_PROPERTY(QPixmap bgPixmap READ bgPixmap WRITE setBgPixmap)
    Q_PROPERTY(QPixmap combinedImage READ combinedImage WRITE setcombinedImage)
    Q_PROPERTY(int nSubImages READ nSubImages WRITE setnSubImages)
    // These properties have no visible effect. They stay because forms may set them.
    Q_PROPERTY(QColor focusColor READ focusColor WRITE setFocusColor)
    Q_PROPERTY(bool inverseColorOnFocus READ inverseColorOnFocus WRITE setInverseColorOnFocus)
    Q_PROPERTY(bool greyOnDisable READ greyOnDisable WRITE setGreyOnDisable)

public:
    explicit CLabelDisplay(QWidget* parent = nullptr, const char* name = nullptr);

    QSize sizeHint() const override { return {50, 13}; }
    QSize minimumSizeHint() const override { return {0, 0}; }
    void repaintScreenPrimitive(QPainter& painter) override;
    bool isBlank() const override;

    int tableId() const { return m_tableId; }
    QString undoNamedAddressList() const { return m_undoAddresses.text(); }
    bool editable() const { return m_editable; }
    QString editFormat() const { return m_editFormat; }
    int lineSpace() const { return m_lineSpace; }
    bool trim() const { return m_trim; }
    QString trimLabel() const { return m_trimLabel; }
    QColor foregroundColor() const { return m_foregroundColor; }
    QColor backgroundColor() const { return m_backgroundColor; }
    QPixmap bgPixmap() const { return m_bgPixmap; }
    QPixmap combinedImage() const { return m_combinedImage; }
    int nSubImages() const { return m_subImages; }
    QColor focusColor() const { return {}; }
    bool inverseColorOnFocus() const { return m_inverseColorOnFocus; }
    bool greyOnDisable() const { return m_greyOnDisable; }

    void setTableId(int tableId) { m_tableId = tableId; }
    void setUndoNamedAddressList(const QString& namedAddresses) { m_undoAddresses.setText(namedAddresses); }
    // The distance of two lines. 0: the text has one line. Otherwise "{", "}" and line breaks begin a new line.
    void setLineSpace(int pixels) { change(m_lineSpace, pixels); }
    void setTrim(bool trim) { change(m_trim, trim); }
    void setTrimLabel(const QString& label) { change(m_trimLabel, label); }

signals:
    void valueChanged(double number); // The user has typed this number.
    void clicked();

public slots:
    virtual void setText(const QString& text);
    virtual void setTextNoUnit(const QString& text); // Leaves out the last two letters, the unit.

    // Texts that are set between altDisplayBegin() and altDisplayEnd() are shown only for a time. After the end, the
    // last one stays for a moment, then the normal text comes back.
    void altDisplayBegin();
    void altDisplayEnd();
    void handle_altDisplayEnd();

    void setEditable(bool editable) { m_editable = editable; }
    void setEditFormat(const QString& format) { m_editFormat = format; } // A printf format for a double.
    void acceptNum(double number);
    void abortNum();

    void setForegroundColor(const QColor& color) { change(m_foregroundColor, color); }
    void setBackgroundColor(const QColor& color) { change(m_backgroundColor, color); }
    void setBgPixmap(const QPixmap& pixmap) { change(m_bgPixmap, pixmap); } // Is stretched over the whole label.
    // The first row is the normal picture, the last one that of a disabled label.
    void setcombinedImage(const QPixmap& image) { change(m_combinedImage, image); }
    void setnSubImages(int rows) { change(m_subImages, rows); }
    void setFocusColor(const QColor&) { setFocusPolicy(Qt::ClickFocus); }
    void setInverseColorOnFocus(bool inverse) { m_inverseColorOnFocus = inverse; }
    void setGreyOnDisable(bool grey) { m_greyOnDisable = grey; }

protected:
    void mousePressEvent(QMouseEvent* event) override;

private:
    template <class Value> void change(Value& member, const Value& value)
    {
        member = value;
        redraw();
    }

    void showText(const QString& text);
    void openEditor();
    void setEditing(bool editing) { change(m_editing, editing); }
    void drawBackground(QPainter& painter) const;
    void drawLines(QPainter& painter) const;

    int m_tableId = 0;
    UndoAddresses m_undoAddresses{this};
    QString m_normalText;
    int m_alternativeDisplays = 0;

    bool m_editable = false;
    bool m_editing = false;
    QString m_editFormat;
    NS_Utilities::CNumEdit* m_numberEditor = nullptr; // null until the first edit

    int m_lineSpace = 0;
    bool m_trim = false;
    QString m_trimLabel = QStringLiteral("...");
    QColor m_foregroundColor;
    QColor m_backgroundColor;
    QPixmap m_bgPixmap;
    QPixmap m_combinedImage;
    int m_subImages = 1;
    bool m_inverseColorOnFocus = false;
    bool m_greyOnDisable = false;
};
