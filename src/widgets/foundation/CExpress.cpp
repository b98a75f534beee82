#include "widgets/foundation/CExpress.h"

#include <QPaintEvent>
#include <QPainter>

#include "utilities/text.h"

CExpress::CExpress(QWidget* parent) : QObject(parent), m_parentWidget(parent)
{
    if (parent)
        parent->installEventFilter(this);
}

void CExpress::setParent(QWidget* parent)
{
    if (m_parentWidget) {
        m_parentWidget->removeEventFilter(this);
        update();
    }
    QObject::setParent(parent);
    m_parentWidget = parent;
    if (parent) {
        parent->installEventFilter(this);
        update();
    }
}

void CExpress::update()
{
    if (m_parentWidget)
        m_parentWidget->update(m_geometry);
}

void CExpress::repaint()
{
    if (m_parentWidget)
        m_parentWidget->repaint(m_geometry);
}

template <class Member, class Value> void CExpress::change(Member& member, const Value& value)
{
    member = value;
    update();
}

void CExpress::setVisible(bool visible)
{
    change(m_visible, visible);
}

void CExpress::setGeometry(const QRect& geometry)
{
    update(); // Clears its old place.
    change(m_geometry, geometry);
}

QFont CExpress::font() const
{
    return m_ownFont || !m_parentWidget ? m_font : m_parentWidget->font();
}

void CExpress::setFont(const QFont& font)
{
    m_ownFont = true;
    change(m_font, font);
}

void CExpress::setBackgroundColor(const QColor& color)
{
    change(m_backgroundColor, color);
}

void CExpress::setForegroundColor(const QColor& color)
{
    change(m_foregroundColor, color);
}

void CExpress::setBackgroundPixmap(const QPixmap& pixmap)
{
    change(m_background, pixmap);
}

void CExpress::setBackgroundPicture(const QString& name)
{
    change(m_background, name);
}

void CExpress::setText(const QString& text)
{
    change(m_text, text);
}

void CExpress::setAlignment(Qt::Alignment alignment)
{
    change(m_alignment, alignment);
}

void CExpress::setTrim(bool trim)
{
    change(m_trim, trim);
}

void CExpress::setTrimLabel(const QString& label)
{
    change(m_trimLabel, label);
}

QList<CExpress*> CExpress::siblings() const
{
    return m_parentWidget ? m_parentWidget->findChildren<CExpress*>(Qt::FindDirectChildrenOnly) : QList<CExpress*>();
}

// A widget's newest child is the last to be drawn.
void CExpress::raise()
{
    if (QWidget* parent = m_parentWidget) {
        setParent(nullptr);
        setParent(parent);
    }
}

void CExpress::lower()
{
    for (CExpress* sibling : siblings())
        if (sibling != this)
            sibling->raise();
}

void CExpress::draw(QPainter* painter)
{
    if (m_backgroundColor.isValid())
        painter->fillRect(rect(), m_backgroundColor);
    painter->drawPixmap(0, 0, m_background.pixmap());
    if (m_text.isEmpty() || !m_foregroundColor.isValid())
        return;
    painter->setPen(m_foregroundColor);
    painter->setFont(font());
    const QString text =
        m_trim ? NS_Utilities::trimText(m_parentWidget, font(), m_text, width(), m_trimLabel, Qt::AlignRight) : m_text;
    painter->drawText(rect(), static_cast<int>(m_alignment), text);
}

// Each item is an event filter of the parent. The first one that gets the event draws all items.
bool CExpress::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() != QEvent::Paint || watched != m_parentWidget)
        return QObject::eventFilter(watched, event);
    const QRegion region = static_cast<QPaintEvent*>(event)->region();
    const QList<CExpress*> items = siblings();

    watched->event(event);
    QPainter painter(m_parentWidget);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    for (CExpress* item : items) {
        if (item->isHidden() || !region.intersects(item->geometry()))
            continue;
        painter.save();
        painter.translate(item->pos());
        painter.setClipRect(item->rect());
        item->draw(&painter);
        painter.restore();
    }
    return true;
}
