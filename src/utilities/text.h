#pragma once

#include <QString>
#include <Qt>

#include "com/api.h"

class QFont;
class QPaintDevice;

namespace NS_Utilities {

// Shortens a text that is wider than "maxWidth" pixels and marks the gap with the ellipsis. Text that is aligned left
// keeps its end, centred text its beginning and its end, any other text its beginning.
KV_API QString trimText(QPaintDevice* device, const QFont& font, const QString& text, int maxWidth,
                        const QString& ellipsis, Qt::Alignment alignment);

} // namespace NS_Utilities
