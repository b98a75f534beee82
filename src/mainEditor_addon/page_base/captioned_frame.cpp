#include "mainEditor_addon/page_base/captioned_frame.h"

#include <algorithm>

#include <QPainter>
#include <QPainterPath>

namespace {

struct CaptionPlace {
    const char* form;
    const char* control;
    QRectF place;
};
constexpr CaptionPlace captionPlaces[] = {
#include "caption_places.inc"
};

const QColor veil(238, 234, 225, 92); // the panel's colour: the ink below becomes a soft one

} // namespace

bool CaptionedFrame::event(QEvent* event)
{
    // A layout is requested whenever a control comes or goes.
    if (event->type() == QEvent::Show || event->type() == QEvent::LayoutRequest)
        followControls();
    return CBgFrame::event(event);
}

// Follows the frames inside this one, too: some controls stand in them.
bool CaptionedFrame::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() == QEvent::LayoutRequest)
        followControls();
    return CBgFrame::eventFilter(watched, event);
}

void CaptionedFrame::paintEvent(QPaintEvent* event)
{
    CBgFrame::paintEvent(event);
    if (m_soft.isEmpty())
        return;
    QPainterPath places; // painted in one go, since some overlap
    places.setFillRule(Qt::WindingFill);
    for (const QRectF& place : m_soft)
        places.addRect(place);
    QPainter(this).fillPath(places, veil);
}

const QWidget* CaptionedFrame::holder() const
{
    return findChild<QWidget*>() ? this : parentWidget();
}

// Leaves out the controls of captioned frames inside: they can have the same names, and their own captions.
QWidget* CaptionedFrame::findControl(QLatin1String name) const
{
    for (QWidget* control : holder()->findChildren<QWidget*>(name)) {
        const QWidget* frame = control->parentWidget();
        while (frame != holder() && !qobject_cast<const CaptionedFrame*>(frame))
            frame = frame->parentWidget();
        if (frame == holder())
            return control;
    }
    return nullptr;
}

void CaptionedFrame::findCaptions()
{
    for (const auto& [form, control, place] : captionPlaces) {
        if (objectName() != QLatin1String(form))
            continue;
        const QWidget* widget = findControl(QLatin1String(control));
        if (!widget)
            continue;
        m_captions.append({place.adjusted(-0.5, -1, 0.5, 1.5), widget});
        if (QWidget* frame = widget->parentWidget(); frame != this)
            frame->installEventFilter(this);
    }
}

void CaptionedFrame::followControls()
{
    if (m_captions.isEmpty())
        findCaptions();
    const auto isShown = [this](const Caption& caption) { return caption.control->isVisibleTo(holder()); };
    QList<QRectF> soft;
    for (const Caption& caption : std::as_const(m_captions)) {
        // The frame can have several pictures. In the present one, a shown control may have its caption in this place.
        const auto speaksHere = [&](const Caption& other) {
            return isShown(other) && other.place.intersects(caption.place);
        };
        if (!isShown(caption) && std::ranges::none_of(m_captions, speaksHere))
            soft.append(caption.place);
    }
    if (soft == m_soft)
        return;
    m_soft = soft;
    update();
}
