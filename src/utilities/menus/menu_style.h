#pragma once

#include <QProxyStyle>

#include "com/api.h"

class QStyleOptionMenuItem;

// The dark look of the editor's menus and menu bars.
class KV_API CMenuStyle : public QProxyStyle {
    Q_OBJECT

public:
    CMenuStyle();

    void applyTo(QWidget& menu); // Gives it this style and its font.

    void drawPrimitive(PrimitiveElement element, const QStyleOption* option, QPainter* painter,
                       const QWidget* widget) const override;
    void drawControl(ControlElement element, const QStyleOption* option, QPainter* painter,
                     const QWidget* widget) const override;
    int pixelMetric(PixelMetric metric, const QStyleOption* option, const QWidget* widget) const override;
    QSize sizeFromContents(ContentsType type, const QStyleOption* option, const QSize& contents,
                           const QWidget* widget) const override;

private:
    void drawMenuItem(const QStyleOptionMenuItem& item, QPainter& painter, const QWidget* widget) const;
    void drawSeparator(const QStyleOptionMenuItem& item, QPainter& painter) const;
    void drawItemIcon(const QStyleOptionMenuItem& item, QPainter& painter, int columnWidth,
                      const QWidget* widget) const;
    void drawItemText(const QStyleOptionMenuItem& item, QPainter& painter, int columnWidth,
                      const QWidget* widget) const;
    void drawSubMenuArrow(const QStyleOptionMenuItem& item, QPainter& painter, const QColor& color,
                          const QWidget* widget) const;
    void drawMenuBarItem(const QStyleOptionMenuItem& item, QPainter& painter, const QWidget* widget) const;
    int mnemonicFlag(const QStyleOption& option, const QWidget* widget) const;
};
