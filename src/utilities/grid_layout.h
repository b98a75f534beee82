#pragma once

#include <QObject>
#include <QPoint>
#include <QWidget>

#include "com/api.h"

class QFrame;

namespace NS_Utilities {

// Lays out equal widgets in lines inside a frame. The derived class makes the widgets.
class KV_API CGridLayout : public QObject {
    Q_OBJECT

public:
    CGridLayout(QWidget* parent, const QPoint& origin, int itemParameter, int count, int perLine, int horizontalGap,
                int verticalGap, bool rowWise, const QPoint& start);

    QWidget* createGroup(QWidget* parent); // null: the layout's own parent

signals:
    void widgetCreated(QWidget* widget);

protected:
    virtual QWidget* createItem(QFrame* frame, const QPoint& position, int number, int itemParameter) = 0;

    QWidget* createGroup(QWidget* parent, const QPoint& origin, int itemParameter, int count, int perLine,
                         int horizontalGap, int verticalGap, bool rowWise, const QPoint& start);

private:
    QPoint origin;
    int itemParameter;
    int count;
    int perLine;
    int horizontalGap;
    int verticalGap;
    bool rowWise;
    QPoint start;
};

} // namespace NS_Utilities
