/*
 * Draws a highlighted frame over a place in the parent and removes it after half a second.
 */
#include "mainEditor_addon/page_base/copy_frame.h"

#include <QFrame>
#include <QTimer>

#include "include/shared_constants.h"

void flashFrame(QWidget& parent, const QRect& place)
{
    const QString name = QStringLiteral("copyFrame");
    delete parent.findChild<QFrame*>(name, Qt::FindDirectChildrenOnly); // the frame of the copy just before
    auto* frame = new QFrame(&parent);
    frame->setObjectName(name);
    QPalette colors;
    colors.setColor(QPalette::WindowText, SharedConstants::kHighlight);
    frame->setPalette(colors);
    frame->setFrameStyle(QFrame::Box | QFrame::Plain);
    frame->setAttribute(Qt::WA_TransparentForMouseEvents);
    frame->setGeometry(place);
    frame->show();
    // The frame is the timer's context, so nothing fires if the next copy or the parent has
    // deleted it by then.
    QTimer::singleShot(500, frame, &QObject::deleteLater);
}
