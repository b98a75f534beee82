/*
 * Keeps two lists, one of the controls under the pointer and one of the dials whose popups are
 * open, and reports the point of the latest entry. Pointer events and popup signals change the
 * lists through enter() and leave(). Both end in update(), which calls the owner's function only
 * when the point is another one than before.
 */
#include "mainEditor_addon/page_base/spotlight.h"

#include <QEvent>

#include "widgets/value_fields/CPopupDial.h"

void Spotlight::add(int point, CPopupDial* dial, QWidget* valueText)
{
    watch(point, dial);
    watch(point, valueText);
    connect(dial, &CPopupDial::popupOpened, this, [this](CPopupDial* opened) { enter(m_open, opened); });
    connect(dial, &CPopupDial::popupClosed, this, [this](CPopupDial* closed) { leave(m_open, closed); });
}

void Spotlight::watch(int point, QWidget* control)
{
    m_points[control] = point;
    control->installEventFilter(this);
}

bool Spotlight::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() == QEvent::Enter)
        enter(m_hovered, watched);
    else if (event->type() == QEvent::Leave)
        leave(m_hovered, watched);
    // The control still has to get the event itself.
    return false;
}

void Spotlight::enter(QList<QObject*>& controls, QObject* control)
{
    if (!controls.contains(control))
        controls.append(control);
    update();
}

void Spotlight::leave(QList<QObject*>& controls, QObject* control)
{
    controls.removeAll(control);
    update();
}

void Spotlight::update()
{
    const QList<QObject*>& controls = m_open.isEmpty() ? m_hovered : m_open;
    const int point = controls.isEmpty() ? -1 : m_points.value(controls.last());
    if (std::exchange(m_point, point) != point)
        m_show(point);
}
