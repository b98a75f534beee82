#pragma once

#include <QTimer>
#include <QWidget>

#include "memapi/mem_proxy.h"
#include "widgets/foundation/double_buffered.h"
#include "widgets/foundation/wheel_notches.h"

class CVPopup;

// The open list of a CVPopup. The row of the present value always covers the owner's field, so a new value scrolls the
// list. There can be a column of categories beside the items. The wheel scrolls each column, and so does the pointer
// when it rests on the arrows above and below. A finger or a pen has to press an arrow: a tap is one step, and holding
// it scrolls on.
class CVPopupPrivatePopup : public DoubleBuffered<QWidget>, public TMemProxy {
public:
    enum Direction { Nearest, Upward, Downward }; // Upward: to higher values, whose items are below.

    explicit CVPopupPrivatePopup(CVPopup& owner);

    void setup(const QStringList& entries, int currentIndex, bool ignoreDrag, bool focusCurrent);
    void setCurrentIndex(int index);
    void setDirection(Direction direction) { m_direction = direction; }
    void noteStep(bool upward);
    void clearHover() { hover({}); }

    void repaintScreenPrimitive(QPainter& painter) override;

    // Undo steps treat the list like its owner.
    void process(const Q_UINT8* data, int operation, Q_UINT32 extra) override;
    void connectMemAPI() override {}
    void disconnectMemAPI() override { attached = false; }
    bool disableAutoHide() override { return true; } // Otherwise the list would open whenever its owner is bound.
    bool isUndoEnable() const override;
    int numDefaultKind() const override;

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void keyReleaseEvent(QKeyEvent* event) override;
    void enterEvent(QEnterEvent* event) override;
    void leaveEvent(QEvent* event) override;
    void hideEvent(QHideEvent* event) override;

private:
    enum Part { None, Item, Category, ItemsUp, ItemsDown, CategoriesUp, CategoriesDown };

    struct Spot {
        Part part = None;
        int row = 0;

        bool operator==(const Spot&) const = default;
    };

    struct Colors {
        QColor background;
        QColor text;
    };

    void setEntries(const QStringList& entries);
    void placeColumns();
    int pitch() const; // The distance from one row to the next.
    QRect rowRect(const QRect& column, int row) const;
    int rowAt(const QRect& column, const QPoint& position) const; // -1: between two rows, or outside.
    int itemInRow(int row) const;                                 // -1: none.
    int categoryOf(int item) const { return m_categoryOfItem.value(item, -1); }
    void showCurrentCategory();
    Spot spotAt(const QPoint& position) const;
    Spot spotUnder(const QMouseEvent& event) const;

    QPixmap arrowImage(Part arrow) const;
    QRect arrowRect(Part arrow) const; // null: the column shows all, so it has no arrows.
    bool canScroll(Part arrow, bool mayLoop = true) const;
    void scroll(Part arrow);
    void hover(const Spot& spot);
    void repeatScrolling();
    void scrollAsUndoStep(Part arrow);

    Colors rowColors(const Spot& spot, bool isCurrent, bool isOdd) const;
    void drawCategories(QPainter& painter) const;
    void drawItems(QPainter& painter) const;
    void drawArrows(QPainter& painter) const;

    CVPopup& m_owner;
    QStringList m_items;
    QStringList m_categories;
    QList<int> m_categoryOfItem;

    QRect m_itemColumn;
    QRect m_categoryColumn;
    int m_rows = 1;
    int m_currentRow = 0; // the row over the owner's field
    int m_categoryRows = 0;

    int m_current = 0; // the item in this row
    int m_firstCategory = 0;
    Direction m_direction = Nearest;
    bool m_currentIsOdd = false; // its stripe: the stripes move along with the items
    Spot m_hovered;
    Spot m_pressed;
    Part m_litArrow = None;
    bool m_ignoreDrag = false;
    bool m_firstRepeat = false;
    QTimer m_repeatTimer;
    QTimer m_litTimer;
    WheelNotches m_wheelNotches;
};
