#pragma once

#include <QColor>

// Ink and light keys stand on a warm panel. Everything that changes is shown in dark fields.
namespace colour {

inline const QColor panel(238, 234, 225);
inline const QColor panelShade(214, 207, 194);
inline const QColor ink(29, 26, 22);
inline const QColor inkSoft(107, 99, 88);
inline const QColor engraved(142, 131, 114);
inline const QColor track(195, 188, 175); // engraved at 45 % on the panel
inline const QColor light(255, 255, 255);
inline const QColor window(26, 26, 26);
inline const QColor knobWindow(34, 34, 34);
inline const QColor lampWindow(51, 51, 51);
inline const QColor windowTop(16, 16, 16);
inline const QColor windowEdge(70, 70, 70);
inline const QColor grid(43, 43, 43);
inline const QColor axis(69, 69, 69);
inline const QColor quiet(153, 153, 153);
inline const QColor keyInk(51, 51, 51);
inline const QColor keyTop(254, 253, 250);
inline const QColor keyBottom(228, 222, 211);
inline const QColor keyShade(198, 189, 174);
inline const QColor value(204, 102, 0);
inline const QColor lit(255, 102, 0);
inline const QColor litSoft(225, 102, 0);
inline const QColor range(255, 153, 0);
inline const QColor curve(234, 113, 0);
inline const QColor handle(254, 157, 0);
inline const QColor accent(3, 148, 208);
inline const QColor warning(255, 204, 0);

inline QColor faded(QColor color, double opacity)
{
    color.setAlphaF(float(opacity));
    return color;
}

} // namespace colour
