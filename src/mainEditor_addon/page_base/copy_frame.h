#pragma once

#include "com/api.h"

class QRect;
class QWidget;

// Shows for a moment what was copied or pasted.
KV_API void flashFrame(QWidget& parent, const QRect& place);
