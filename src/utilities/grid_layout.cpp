#include "utilities/grid_layout.h"

#include <algorithm>

#include <QFrame>

using namespace NS_Utilities;

CGridLayout::CGridLayout(QWidget* parent, const QPoint& origin, int itemParameter, int count, int perLine,
                         int horizontalGap, int verticalGap, bool rowWise, const QPoint& start)
    : QObject(parent), origin(origin), itemParameter(itemParameter), count(count), perLine(perLine),
      horizontalGap(horizontalGap), verticalGap(verticalGap), rowWise(rowWise), start(start)
{
}

QWidget* CGridLayout::createGroup(QWidget* parent)
{
    return createGroup(parent ? parent : qobject_cast<QWidget*>(this->parent()), origin, itemParameter, count, perLine,
                       horizontalGap, verticalGap, rowWise, start);
}

QWidget* CGridLayout::createGroup(QWidget* parent, const QPoint& origin, int itemParameter, int count, int perLine,
                                  int horizontalGap, int verticalGap, bool rowWise, const QPoint& start)
{
    auto* frame = new QFrame(parent);
    frame->setFrameStyle(QFrame::NoFrame | QFrame::Plain);
    frame->setLineWidth(0);

    QPoint position = start;
    QPoint end = start;     // the end of the last widget
    QPoint firstLine(0, 0); // the end of the first complete line
    for (int number = 1; number <= count; ++number) {
        QWidget* item = createItem(frame, position, number, itemParameter);
        emit widgetCreated(item);
        const QSize size = item->size();
        end = position + QPoint(size.width(), size.height());

        const bool lineComplete = number % std::max(1, perLine) == 0;
        if (lineComplete && firstLine.isNull())
            firstLine = end;
        const QPoint next = end + QPoint(horizontalGap, verticalGap);
        if (rowWise)
            position = lineComplete ? QPoint(start.x(), next.y()) : QPoint(next.x(), position.y());
        else
            position = lineComplete ? QPoint(next.x(), start.y()) : QPoint(position.x(), next.y());
    }

    const QPoint longest = firstLine.isNull() ? end : firstLine;
    frame->setGeometry(QRect(origin, rowWise ? QSize(longest.x(), end.y()) : QSize(end.x(), longest.y())));
    return frame;
}
