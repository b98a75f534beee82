#pragma once

#include <QWidget>

#include "widgets/foundation/bound_widget.h"

// A row or column of switches, each for a parameter of its own. Their named addresses are joined by ";".
// Dragging over the buttons gives all of them the state that the first one took.
class KV_API CPluralButtons : public BoundWidget<QWidget> {
    Q_OBJECT
    KV_BOUND_WIDGET
    Q_PROPERTY(QString undoNamedAddressList READ undoNamedAddressList WRITE setUndoNamedAddressList)
    Q_PROPERTY(QPixmap buttonImage READ buttonImage WRITE setButtonImage)
    Q_PROPERTY(int buttonCount READ buttonCount WRITE setButtonCount)
    Q_PROPERTY(int subImages READ subImages WRITE setSubImages)
    Q_PROPERTY(QPoint startButtonPoint READ startButtonPoint WRITE setStartButtonPoint)
    Q_PROPERTY(bool vertical READ vertical WRITE setVertical)
    Q_PROPERTY(int buttonInterval READ buttonInterval WRITE setButtonInterval)

public:
    explicit CPluralButtons(QWidget* parent = nullptr, const char* name = nullptr);

    void setNamedAddress(const QString& namedAddresses) override;
    void connectMemAPI() override { readStates(); }
    QList<IMemAPI::TSingleAddress*> getAddressList() override;
    void polish() override { readStates(); }
    void repaintScreenPrimitive(QPainter& painter) override;

    const QList<bool>& states() const { return m_states; }
    void setOn(bool on, int button);
    void setAllButtonOn(bool on);

    QString undoNamedAddressList() const { return m_undoAddresses.text(); }
    QPixmap buttonImage() const { return m_buttonImage; }
    int buttonCount() const { return m_buttonCount; }
    int subImages() const { return m_subImages; }
    QPoint startButtonPoint() const { return m_startButtonPoint; }
    bool vertical() const { return m_vertical; }
    int buttonInterval() const { return m_buttonInterval; }

    void setUndoNamedAddressList(const QString& namedAddresses) { m_undoAddresses.setText(namedAddresses); }
    void setButtonImage(const QPixmap& image) { m_buttonImage = image; } // Rows: off, on.
    void setButtonCount(int count) { m_buttonCount = count; }
    void setSubImages(int rows) { m_subImages = rows; }
    void setStartButtonPoint(const QPoint& point) { m_startButtonPoint = point; }
    void setVertical(bool vertical) { m_vertical = vertical; }

    // Places the buttons, so set this property last. In a column it is the gap between two buttons, in a row the
    // distance from one button's left to the next.
    void setButtonInterval(int interval);

signals:
    void onOffChanged();

public slots:
    void valueChange();

protected:
    void enterEvent(QEnterEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;

private:
    int buttonAt(const QPoint& position) const; // -1: none
    int buttonReachedAt(const QPoint& position) const;
    void setStates(int first, int last, bool on);
    void readStates();
    void writeStates();
    void inform(int button);

    QPixmap m_buttonImage;
    int m_buttonCount = 0;
    int m_subImages = 0;
    QPoint m_startButtonPoint;
    bool m_vertical = true;
    int m_buttonInterval = 0;

    QList<QRect> m_buttons;
    QList<bool> m_states;
    QList<CSimpleNotifier*> m_notifiers; // one for each button
    UndoAddresses m_undoAddresses{this};

    bool m_dragging = false;
    bool m_dragState = false;
    int m_lastDragged = 0;
    int m_informed = -1; // the button whose information is shown
};
