#pragma once

#include <QPixmap>

#include "com/api.h"

// A picture such as ":/img/common/cukv_fkb_s.png", sharp on every screen: beside it lies the same picture at
// twice the size, "...@2x.png", which is taken where the screen shows more than one pixel for one of ours.
// Widgets therefore compute with logical sizes, never with picture pixels. Null when there is none.
//
// The program's strips lie in its libraries as they are painted, so the system loads only what is shown of them.
KV_API QPixmap picture(const QString& name);
