#include "host/window_scale.h"

#include <algorithm>
#include <array>

namespace {

constexpr std::array scales{1.0, 1.5, 2.0, 2.5, 3.0};

// The room for a title bar and borders at 96 dots per inch. The real frame is known only when the window is open, which
// is too late.
constexpr QSizeF usualFrame{8, 36};

} // namespace

double largestFittingScale(QSize workArea, double desktopDpi)
{
    const QSizeF room = workArea - usualFrame * (desktopDpi / 96);
    const auto fits = [room](double scale) {
        return editorSize.width() * scale <= room.width() && editorSize.height() * scale <= room.height();
    };
    const auto largest = std::find_if(scales.rbegin(), scales.rend(), fits);
    return largest == scales.rend() ? scales.front() : *largest;
}

std::optional<double> scaleFromText(const QString& text)
{
    bool isNumber = false;
    const double scale = text.toDouble(&isNumber);
    if (!isNumber || std::find(scales.begin(), scales.end(), scale) == scales.end())
        return std::nullopt;
    return scale;
}
