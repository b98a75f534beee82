#include "utilities/menus/menu_style.h"

#include <QPainter>
#include <QStyleOptionMenuItem>
#include <qdrawutil.h>

#include "utilities/fonts.h"

namespace {

const QColor menuBackground(51, 51, 51);
const QColor pressedHighlight(255, 102, 0);
const QColor selectedHighlight(3, 148, 208);
const QColor disabledHighlight(102, 102, 102);
const QColor enabledText(255, 255, 255);  // The menu's frame has this colour, too.
const QColor disabledText(153, 153, 153); // Separators have this colour, too.
const QColor disabledTextOnHighlight(221, 221, 221);
const QColor disabledBarText(196, 190, 180);
const QColor barHighlight(0, 0, 0);

constexpr int margin = 5;
constexpr int checkSize = 9;

struct CheckIndicator {
    QColor border;
    QColor centre;
    int centreInset;
};
const CheckIndicator checkedIndicator{QColor(0x03, 0x94, 0xD0), QColor(0x32, 0xF9, 0xFA), 2};
const CheckIndicator uncheckedIndicator{QColor(0x72, 0x73, 0x73), QColor(0x32, 0x32, 0x32), 3};

bool enabled(const QStyleOption& option)
{
    return option.state & QStyle::State_Enabled;
}

bool highlighted(const QStyleOption& option)
{
    return option.state & (QStyle::State_Sunken | QStyle::State_Selected);
}

QColor textColor(const QStyleOption& item)
{
    if (enabled(item))
        return enabledText;
    return highlighted(item) ? disabledTextOnHighlight : disabledText;
}

void drawCheckIndicator(QPainter& painter, const QRect& square, const CheckIndicator& indicator)
{
    const int inset = indicator.centreInset;
    painter.fillRect(square, indicator.border);
    painter.fillRect(square.adjusted(1, 1, -1, -1), Qt::black);
    painter.fillRect(square.adjusted(inset, inset, -inset, -inset), indicator.centre);
}

} // namespace

CMenuStyle::CMenuStyle() : QProxyStyle(QStringLiteral("Fusion")) {}

void CMenuStyle::applyTo(QWidget& menu)
{
    menu.setStyle(this);
    const bool japanese = NS_Utilities::isLanguageJp();
    QFont font(japanese ? QStringLiteral("ＭＳ Ｐゴシック") : QStringLiteral("CORDA KV font 8"));
    font.setPixelSize(japanese ? 10 : 8);
    font.setStyleStrategy(QFont::PreferQuality);
    menu.setFont(font);
}

void CMenuStyle::drawPrimitive(PrimitiveElement element, const QStyleOption* option, QPainter* painter,
                               const QWidget* widget) const
{
    switch (element) {
    case PE_PanelMenu:
        painter->fillRect(option->rect, menuBackground);
        break;
    case PE_FrameMenu:
        qDrawPlainRect(painter, option->rect, enabledText, 1);
        break;
    case PE_PanelMenuBar:
        break;
    default:
        QProxyStyle::drawPrimitive(element, option, painter, widget);
    }
}

int CMenuStyle::pixelMetric(PixelMetric metric, const QStyleOption* option, const QWidget* widget) const
{
    // A menu draws its frame only when it has a width.
    return metric == PM_MenuPanelWidth ? 1 : QProxyStyle::pixelMetric(metric, option, widget);
}

QSize CMenuStyle::sizeFromContents(ContentsType type, const QStyleOption* option, const QSize& contents,
                                   const QWidget* widget) const
{
    constexpr int lowestBarItem = 12;
    if (type != CT_MenuBarItem)
        return QProxyStyle::sizeFromContents(type, option, contents, widget);
    QSize size = contents;
    size.setHeight(std::max(size.height(), lowestBarItem));
    size = QProxyStyle::sizeFromContents(type, option, size, widget);
    // In a menu bar with a fixed height, the items fill the bar.
    if (widget && widget->minimumHeight() == widget->maximumHeight())
        size.setHeight(widget->maximumHeight());
    return size;
}

void CMenuStyle::drawControl(ControlElement element, const QStyleOption* option, QPainter* painter,
                             const QWidget* widget) const
{
    if (element == CE_MenuBarEmptyArea)
        return; // The window's background stays visible.
    const auto* item = qstyleoption_cast<const QStyleOptionMenuItem*>(option);
    if (!item || (element != CE_MenuItem && element != CE_MenuBarItem)) {
        QProxyStyle::drawControl(element, option, painter, widget);
        return;
    }
    painter->save();
    if (element == CE_MenuItem)
        drawMenuItem(*item, *painter, widget);
    else
        drawMenuBarItem(*item, *painter, widget);
    painter->restore();
}

int CMenuStyle::mnemonicFlag(const QStyleOption& option, const QWidget* widget) const
{
    return proxy()->styleHint(SH_UnderlineShortcut, &option, widget) ? Qt::TextShowMnemonic : Qt::TextHideMnemonic;
}

void CMenuStyle::drawMenuItem(const QStyleOptionMenuItem& item, QPainter& painter, const QWidget* widget) const
{
    constexpr int narrowestColumn = 20;
    painter.fillRect(item.rect, menuBackground);
    if (item.menuItemType == QStyleOptionMenuItem::Separator) {
        drawSeparator(item, painter);
        return;
    }
    if (highlighted(item)) {
        const bool pressed = item.state & State_Sunken;
        painter.fillRect(item.rect.adjusted(1, 1, -2, -1), !enabled(item) ? disabledHighlight
                                                           : pressed      ? pressedHighlight
                                                                          : selectedHighlight);
    }
    const int columnWidth = std::max(item.maxIconWidth, narrowestColumn);
    painter.setPen(textColor(item));
    drawItemIcon(item, painter, columnWidth, widget);
    drawItemText(item, painter, columnWidth, widget);
    if (item.menuItemType == QStyleOptionMenuItem::SubMenu)
        drawSubMenuArrow(item, painter, textColor(item), widget);
}

void CMenuStyle::drawSeparator(const QStyleOptionMenuItem& item, QPainter& painter) const
{
    QRect line = item.rect.adjusted(margin, 0, -margin, 0);
    if (!item.text.isEmpty()) {
        painter.setPen(disabledText);
        painter.setFont(item.font);
        painter.drawText(line, Qt::AlignLeft | Qt::AlignVCenter, item.text);
        const int reserved = QFontMetrics(item.font).horizontalAdvance(item.text) + margin;
        if (item.direction == Qt::LeftToRight)
            line.setLeft(line.left() + reserved);
        else
            line.setRight(line.right() - reserved);
    }
    painter.fillRect(line.left(), line.center().y(), line.width(), 1, disabledText);
}

void CMenuStyle::drawItemIcon(const QStyleOptionMenuItem& item, QPainter& painter, int columnWidth,
                              const QWidget* widget) const
{
    const QRect& rect = item.rect;
    const bool checkable = item.checkType != QStyleOptionMenuItem::NotCheckable;
    if (item.icon.isNull()) {
        if (!checkable)
            return;
        const bool on = item.checked || (enabled(item) && item.state & State_Sunken);
        const QRect square(rect.left() + checkSize, rect.center().y() - checkSize / 2, checkSize, checkSize);
        drawCheckIndicator(painter, visualRect(item.direction, rect, square),
                           on ? checkedIndicator : uncheckedIndicator);
        return;
    }
    const int size = proxy()->pixelMetric(PM_SmallIconSize, &item, widget);
    QRect place(0, 0, size, size);
    place.moveCenter(
        visualRect(item.direction, rect, QRect(rect.topLeft(), QSize(columnWidth, rect.height()))).center());
    if (checkable && item.checked)
        place.translate(1, 1);
    const QIcon::Mode mode = !enabled(item)                ? QIcon::Disabled
                             : item.state & State_Selected ? QIcon::Active
                                                           : QIcon::Normal;
    item.icon.paint(&painter, place, Qt::AlignCenter, mode, item.checked ? QIcon::On : QIcon::Off);
}

void CMenuStyle::drawItemText(const QStyleOptionMenuItem& item, QPainter& painter, int columnWidth,
                              const QWidget* widget) const
{
    constexpr int rightMargin = 14;
    const QRect& rect = item.rect;
    const QRect textRect(QPoint(rect.left() + columnWidth + margin, rect.top() + 2),
                         QPoint(rect.right() - item.reservedShortcutWidth - rightMargin, rect.bottom() - 2));
    const QRect shortcutRect(textRect.topRight(), QPoint(rect.right(), textRect.bottom()));
    const int flags =
        Qt::AlignVCenter | Qt::AlignLeft | Qt::TextSingleLine | Qt::TextDontClip | mnemonicFlag(item, widget);

    const auto tab = item.text.indexOf('\t');
    QFont font = item.font;
    painter.setFont(font);
    if (tab >= 0)
        painter.drawText(visualRect(item.direction, rect, shortcutRect), flags, item.text.mid(tab + 1));
    if (item.menuItemType == QStyleOptionMenuItem::DefaultItem) {
        font.setBold(true);
        painter.setFont(font);
    }
    painter.drawText(visualRect(item.direction, rect, textRect), flags, item.text.left(tab));
}

void CMenuStyle::drawSubMenuArrow(const QStyleOptionMenuItem& item, QPainter& painter, const QColor& color,
                                  const QWidget* widget) const
{
    const QRect& rect = item.rect;
    const int height = rect.height() - 3;
    const QRect box(QPoint(rect.right() - height / 2 - 7, rect.center().y() - height / 4),
                    QPoint(rect.right() - 8, rect.center().y() - height / 4 + height / 2 - 1));
    QStyleOption arrow = item;
    arrow.rect = visualRect(item.direction, rect, box);
    for (const QPalette::ColorRole role : {QPalette::WindowText, QPalette::ButtonText, QPalette::Text})
        arrow.palette.setColor(role, color);
    proxy()->drawPrimitive(item.direction == Qt::LeftToRight ? PE_IndicatorArrowRight : PE_IndicatorArrowLeft, &arrow,
                           &painter, widget);
}

void CMenuStyle::drawMenuBarItem(const QStyleOptionMenuItem& item, QPainter& painter, const QWidget* widget) const
{
    if (enabled(item) && item.state & State_Selected)
        painter.fillRect(item.rect, barHighlight);
    if (!item.icon.isNull()) {
        const int size = proxy()->pixelMetric(PM_SmallIconSize, &item, widget);
        QRect place(0, 0, size, size);
        place.moveCenter(item.rect.center());
        item.icon.paint(&painter, place, Qt::AlignCenter, enabled(item) ? QIcon::Normal : QIcon::Disabled);
        return;
    }
    painter.setPen(enabled(item) ? enabledText : disabledBarText);
    painter.drawText(item.rect, Qt::AlignCenter | Qt::TextSingleLine | Qt::TextDontClip | mnemonicFlag(item, widget),
                     item.text);
}
