#pragma once

#include <QAbstractSlider>
#include <QPointer>

#include "widgets/foundation/bound_widget.h"

class CVPopupPrivatePopup;
class CVPopupPrivateSpin;

// A field that shows the name of its value, with two arrows that step through the values. A click opens the list of all
// names (CVPopupPrivatePopup), with the present one exactly over the field.
//
// The names are those of the parameter's values, or the labels if there is one for each value. Without a
// parameter, the value is the index of a label. A name may begin with its category: "Reverb:Hall".
class KV_API CVPopup : public BoundWidget<QAbstractSlider> {
    Q_OBJECT
    KV_BOUND_WIDGET
    Q_PROPERTY(int tableId READ tableId WRITE setTableId)
    Q_PROPERTY(QString undoNamedAddressList READ undoNamedAddressList WRITE setUndoNamedAddressList)
    Q_PROPERTY(QString labels READ labels WRITE setLabels)
    Q_PROPERTY(QString categorySplit READ categorySplit WRITE setCategorySplit)
    Q_PROPERTY(bool loop READ loop WRITE setLoop)
    Q_PROPERTY(bool autoRepeat READ autoRepeat WRITE setAutoRepeat)

    Q_PROPERTY(QRect selectRect READ selectRect WRITE setSelectRect)
    Q_PROPERTY(QRect spinRect READ spinRect WRITE setSpinRect)
    Q_PROPERTY(QPixmap spinImage READ spinImage WRITE setSpinImage)
    Q_PROPERTY(Qt::Alignment alignment READ alignment WRITE setAlignment)
    Q_PROPERTY(QPoint textOffset READ textOffset WRITE setTextOffset)
    Q_PROPERTY(bool trim READ trim WRITE setTrim)
    Q_PROPERTY(QString trimLabel READ trimLabel WRITE setTrimLabel)
    Q_PROPERTY(Qt::Alignment trimAlignment READ trimAlignment WRITE setTrimAlignment)
    Q_PROPERTY(QColor foregroundColor READ foregroundColor WRITE setForegroundColor)
    Q_PROPERTY(QColor backgroundColor READ backgroundColor WRITE setBackgroundColor)

    Q_PROPERTY(QRect popupGeometry READ popupGeometry WRITE setPopupGeometry)
    Q_PROPERTY(double popupOpacity READ popupOpacity WRITE setPopupOpacity)
    Q_PROPERTY(int popupItems READ popupItems WRITE setPopupItems)
    Q_PROPERTY(int popupItemVSpacer READ popupItemVSpacer WRITE setPopupItemVSpacer)
    Q_PROPERTY(int categoryWidth READ categoryWidth WRITE setCategoryWidth)
    Q_PROPERTY(int categoryHSpacer READ categoryHSpacer WRITE setCategoryHSpacer)
    Q_PROPERTY(int categorizeWidth READ categorizeWidth WRITE setCategorizeWidth)
    Q_PROPERTY(Qt::Alignment itemAlignment READ itemAlignment WRITE setItemAlignment)
    Q_PROPERTY(Qt::Alignment categoryAlignment READ categoryAlignment WRITE setCategoryAlignment)
    Q_PROPERTY(QPoint categoryTextOffset READ categoryTextOffset WRITE setCategoryTextOffset)
    Q_PROPERTY(QPixmap popupBackgroundPixmap READ popupBackgroundPixmap WRITE setPopupBackgroundPixmap)
    Q_PROPERTY(QPixmap itemUpImage READ itemUpImage WRITE setItemUpImage)
    Q_PROPERTY(QPixmap itemDownImage READ itemDownImage WRITE setItemDownImage)
    Q_PROPERTY(QPixmap categoryUpImage READ categoryUpImage WRITE setCategoryUpImage)
    Q_PROPERTY(QPixmap categoryDownImage READ categoryDownImage WRITE setCategoryDownImage)
    Q_PROPERTY(QColor popupForegroundColor READ popupForegroundColor WRITE setPopupForegroundColor)
    Q_PROPERTY(QColor popupBackgroundColor READ popupBackgroundColor WRITE setPopupBackgroundColor)
    Q_PROPERTY(QColor oddLineColor READ oddLineColor WRITE setOddLineColor)
    Q_PROPERTY(QColor evenLineColor READ evenLineColor WRITE setEvenLineColor)
    Q_PROPERTY(QColor selectForegroundColor READ selectForegroundColor WRITE setSelectForegroundColor)
    Q_PROPERTY(QColor selectBackgroundColor READ selectBackgroundColor WRITE setSelectBackgroundColor)
    Q_PROPERTY(QColor focusForegroundColor READ focusForegroundColor WRITE setFocusForegroundColor)
    Q_PROPERTY(QColor focusBackgroundColor READ focusBackgroundColor WRITE setFocusBackgroundColor)
    Q_PROPERTY(QColor partitionColor READ partitionColor WRITE setPartitionColor)
    Q_PROPERTY(QColor categorizeColor READ categorizeColor WRITE setCategorizeColor)
    Q_PROPERTY(QColor categorizeForegroundColor READ categorizeForegroundColor WRITE setCategorizeForegroundColor)
    Q_PROPERTY(QColor categorizeBackgroundColor READ categorizeBackgroundColor WRITE setCategorizeBackgroundColor)

public:
    explicit CVPopup(QWidget* parent = nullptr);
    ~CVPopup() override;

    QSize sizeHint() const override { return {100, 100}; }
    QSize minimumSizeHint() const override { return {0, 0}; }
    void polish() override;
    void repaintScreenPrimitive(QPainter& painter) override;
    void connectMemAPI() override;
    void disconnectMemAPI() override;

    QString text() const { return m_text; } // The name of the present value, without its category.
    void setText(const QString& text);
    // Leaves "category" as it is if the text has none.
    void splitCategory(const QString& text, QString& category, QString& item) const;

    // ignoreDrag: the button that is held now does nothing in the list, neither when the pointer moves nor at its
    // release.
    void popupOpen(bool ignoreDrag, bool focusCurrent);
    void popupClose();
    void popupSelected(int index);
    void popupSelected() { emit selected(value()); }
    // The rows of the open list have two colours by turns. These stripes move along when the value changes. setUpward()
    // and setDownward() set which way they move, even if the other one is shorter. A step of the user sets it anew.
    void setUpward();
    void setDownward();
    bool isPopupOpened() const;

    // Draws a text into its row. If "trim" is set, a text that is too long is cut.
    void drawEntry(QPainter& painter, const QRect& row, const QPoint& offset, Qt::Alignment alignment,
                   const QString& text) const;

    int tableId() const { return m_tableId; }
    QString undoNamedAddressList() const { return m_undoAddresses.text(); }
    QString labels() const { return m_labels.join(';'); }
    QString categorySplit() const { return m_categorySplit; }
    bool loop() const { return m_loop; }
    bool autoRepeat() const { return m_autoRepeat; }
    QRect selectRect() const { return m_selectRect; }
    QRect spinRect() const { return m_spinRect; }
    QPixmap spinImage() const { return m_spinImage; }
    Qt::Alignment alignment() const { return m_alignment; }
    QPoint textOffset() const { return m_textOffset; }
    bool trim() const { return m_trim; }
    QString trimLabel() const { return m_trimLabel; }
    Qt::Alignment trimAlignment() const { return m_trimAlignment; }
    QColor foregroundColor() const { return m_foregroundColor; }
    QColor backgroundColor() const { return m_backgroundColor; }
    QRect popupGeometry() const { return m_popupGeometry; }
    double popupOpacity() const { return m_popupOpacity; }
    int popupItems() const { return m_popupItems; }
    int popupItemVSpacer() const { return m_popupItemVSpacer; }
    int categoryWidth() const { return m_categoryWidth; }
    int categoryHSpacer() const { return m_categoryHSpacer; }
    int categorizeWidth() const { return m_categorizeWidth; }
    Qt::Alignment itemAlignment() const { return m_itemAlignment; }
    Qt::Alignment categoryAlignment() const { return m_categoryAlignment; }
    QPoint categoryTextOffset() const { return m_categoryTextOffset; }
    QPixmap popupBackgroundPixmap() const { return m_popupBackgroundPixmap; }
    QPixmap itemUpImage() const { return m_itemUpImage; }
    QPixmap itemDownImage() const { return m_itemDownImage; }
    QPixmap categoryUpImage() const { return m_categoryUpImage; }
    QPixmap categoryDownImage() const { return m_categoryDownImage; }
    QColor popupForegroundColor() const { return m_popupForegroundColor; }
    QColor popupBackgroundColor() const { return m_popupBackgroundColor; }
    QColor oddLineColor() const { return m_oddLineColor; }
    QColor evenLineColor() const { return m_evenLineColor; }
    QColor selectForegroundColor() const { return m_selectForegroundColor; }
    QColor selectBackgroundColor() const { return m_selectBackgroundColor; }
    QColor focusForegroundColor() const { return m_focusForegroundColor; }
    QColor focusBackgroundColor() const { return m_focusBackgroundColor; }
    QColor partitionColor() const { return m_partitionColor; }
    QColor categorizeColor() const { return m_categorizeColor; }
    QColor categorizeForegroundColor() const { return m_categorizeForegroundColor; }
    QColor categorizeBackgroundColor() const { return m_categorizeBackgroundColor; }

    void setTableId(int tableId) { m_tableId = tableId; }
    void setUndoNamedAddressList(const QString& namedAddresses) { m_undoAddresses.setText(namedAddresses); }
    void setLabels(const QString& labels);           // joined by ";"
    void setCategorySplit(const QString& separator); // The text between a category and its item.
    void setLoop(bool loop) { m_loop = loop; }       // True: after the last value comes the first.
    void setAutoRepeat(bool repeat) { m_autoRepeat = repeat; }

    // The field. Changes are shown at once.
    void setSelectRect(const QRect& rect) { change(m_selectRect, rect); } // A row of the list has this size, too.
    void setSpinRect(const QRect& rect) { change(m_spinRect, rect); }
    void setSpinImage(const QPixmap& image) { change(m_spinImage, image); }
    void setAlignment(Qt::Alignment alignment) { change(m_alignment, alignment); }
    void setTextOffset(const QPoint& offset) { change(m_textOffset, offset); }
    void setTrim(bool trim) { change(m_trim, trim); }
    void setTrimLabel(const QString& label) { change(m_trimLabel, label); }
    void setTrimAlignment(Qt::Alignment alignment) { change(m_trimAlignment, alignment); }
    void setForegroundColor(const QColor& color) { change(m_foregroundColor, color); }
    void setBackgroundColor(const QColor& color) { change(m_backgroundColor, color); }

    // The list. Without a colour, its area is not filled.
    void setPopupGeometry(const QRect& geometry) { m_popupGeometry = geometry; } // Relative to this widget's top left.
    void setPopupOpacity(double opacity) { m_popupOpacity = opacity; }
    void setPopupItems(int rows) { m_popupItems = rows; }
    void setPopupItemVSpacer(int spacer) { m_popupItemVSpacer = spacer; }
    void setCategoryWidth(int width) { m_categoryWidth = width; } // 0: no column of categories
    void setCategoryHSpacer(int spacer) { m_categoryHSpacer = spacer; }
    // The width of the bar that marks the items of the present category.
    void setCategorizeWidth(int width) { m_categorizeWidth = width; }
    void setItemAlignment(Qt::Alignment alignment) { m_itemAlignment = alignment; }
    void setCategoryAlignment(Qt::Alignment alignment) { m_categoryAlignment = alignment; }
    void setCategoryTextOffset(const QPoint& offset) { m_categoryTextOffset = offset; }
    void setPopupBackgroundPixmap(const QPixmap& pixmap) { m_popupBackgroundPixmap = pixmap; }
    void setItemUpImage(const QPixmap& image) { m_itemUpImage = image; } // Rows: idle, active.
    void setItemDownImage(const QPixmap& image) { m_itemDownImage = image; }
    void setCategoryUpImage(const QPixmap& image) { m_categoryUpImage = image; }
    void setCategoryDownImage(const QPixmap& image) { m_categoryDownImage = image; }
    void setPopupForegroundColor(const QColor& color) { m_popupForegroundColor = color; }
    void setPopupBackgroundColor(const QColor& color) { m_popupBackgroundColor = color; }
    void setOddLineColor(const QColor& color) { m_oddLineColor = color; }
    void setEvenLineColor(const QColor& color) { m_evenLineColor = color; }
    void setSelectForegroundColor(const QColor& color) { m_selectForegroundColor = color; }
    void setSelectBackgroundColor(const QColor& color) { m_selectBackgroundColor = color; }
    void setFocusForegroundColor(const QColor& color) { m_focusForegroundColor = color; }
    void setFocusBackgroundColor(const QColor& color) { m_focusBackgroundColor = color; }
    void setPartitionColor(const QColor& color) { m_partitionColor = color; }
    void setCategorizeColor(const QColor& color) { m_categorizeColor = color; }
    void setCategorizeForegroundColor(const QColor& color) { m_categorizeForegroundColor = color; }
    void setCategorizeBackgroundColor(const QColor& color) { m_categorizeBackgroundColor = color; }

public slots:
    void openConfirm(bool ignoreDrag = true, bool focusCurrent = false); // Opens the list if it is closed.
    void selectCancel(); // Restores the values from before the list was opened, if nothing else has changed them.

signals:
    void valueChanged(const QString& text);
    void categoryChanged(const QString& category);
    void selected(int value);

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void keyReleaseEvent(QKeyEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void hideEvent(QHideEvent* event) override;

private:
    friend class CVPopupPrivatePopup;
    friend class CVPopupPrivateSpin;

    struct StoredValue {
        IMemAPI::TSingleBaseAddress address;
        int value;
        bool operator==(const StoredValue&) const = default;
    };

    template <class Value> void change(Value& member, const Value& value)
    {
        member = value;
        redraw();
    }

    void valueChange();
    void refresh();
    QString showName(const QString& name); // Shows the name without its category, and returns the category.
    bool isNamedByLabels() const;
    QString entry(int value) const;
    bool upMeansPrevious() const; // Whether "up" means the previous value in the open list.
    void placeSpin(bool inList);
    void storeChoice();
    QList<StoredValue> valuesNow() const; // The own value, and those that change with it.
    bool isSoundOfChoice() const;

    CVPopupPrivateSpin* m_spin;
    QPointer<CVPopupPrivatePopup> m_list; // null until the first opening
    QStringList m_labels;
    QString m_text;
    UndoAddresses m_undoAddresses{this};
    QList<StoredValue> m_valuesBefore; // before the first choice in the open list
    QList<StoredValue> m_valuesAfter;  // after the last choice, with all that followed it; empty until then

    int m_tableId = 0;
    QString m_categorySplit;
    bool m_loop = false;
    bool m_autoRepeat = true;
    QRect m_selectRect;
    QRect m_spinRect;
    QPixmap m_spinImage;
    Qt::Alignment m_alignment = Qt::AlignLeft | Qt::AlignVCenter;
    QPoint m_textOffset;
    bool m_trim = false;
    QString m_trimLabel = QStringLiteral("...");
    Qt::Alignment m_trimAlignment = Qt::AlignRight;
    QColor m_foregroundColor;
    QColor m_backgroundColor;
    QRect m_popupGeometry;
    double m_popupOpacity = 1.0;
    int m_popupItems = 13;
    int m_popupItemVSpacer = 1;
    int m_categoryWidth = 0;
    int m_categoryHSpacer = 0;
    int m_categorizeWidth = 0;
    Qt::Alignment m_itemAlignment = Qt::AlignLeft | Qt::AlignVCenter;
    Qt::Alignment m_categoryAlignment = Qt::AlignLeft | Qt::AlignVCenter;
    QPoint m_categoryTextOffset;
    QPixmap m_popupBackgroundPixmap;
    QPixmap m_itemUpImage;
    QPixmap m_itemDownImage;
    QPixmap m_categoryUpImage;
    QPixmap m_categoryDownImage;
    QColor m_popupForegroundColor;
    QColor m_popupBackgroundColor;
    QColor m_oddLineColor;
    QColor m_evenLineColor;
    QColor m_selectForegroundColor;
    QColor m_selectBackgroundColor;
    QColor m_focusForegroundColor;
    QColor m_focusBackgroundColor;
    QColor m_partitionColor;
    QColor m_categorizeColor;
    QColor m_categorizeForegroundColor;
    QColor m_categorizeBackgroundColor;
};
