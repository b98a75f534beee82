#pragma once

#include <QRect>

// Details of the looks. The controls use them, and so does the program that draws the pictures behind the controls.
namespace look {

// The two halves of a list.
constexpr QRect listText(int width)
{
    return {0, 3, width - 17, 11};
}

constexpr QRect listArrows(int width)
{
    return {width - 17, 0, 17, 17};
}

inline constexpr char listArrowsPicture[] = ":/img/common/cukv_nsw_incdec.png";

// The groove of a slider, and the way of its knob in the groove.
constexpr QRect groove(const QSize& slider)
{
    return QRect({0, 0}, slider).adjusted(3, 3, -3, -3);
}

constexpr QRect knobWay(const QSize& slider)
{
    return slider.width() > slider.height() ? groove(slider).adjusted(3, 0, -3, 0)
                                            : groove(slider).adjusted(0, 3, 0, -3);
}

inline constexpr char flatKnob[] = ":/img/common/cukv_skb_s.png";    // of a horizontal slider
inline constexpr char uprightKnob[] = ":/img/common/cukv_fkb_s.png"; // of a vertical one

inline constexpr int rangeAlpha = 108; // of the colour between the two knobs of a range

// The picture of a mixer's fader, and its place in the control.
inline constexpr char levelPicture[] = ":/img/common/cukv_sld_level_all.png";
inline constexpr QRect levelPlace{1, 3, 52, 9};

// The end of a text that was cut. In the program's fonts, this sign is an ellipsis.
inline constexpr char ellipsis[] = "ﬂ";

} // namespace look
