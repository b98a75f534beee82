#pragma once

#include <QPixmap>

#include "com/api.h"

// Loads a picture such as ":/img/common/cukv_fkb_s.png", sharp on every screen: beside it lies the same
// picture at twice the size, "...@2x.png", which is taken where the screen shows more than one pixel
// for one of ours. Widgets therefore compute with logical sizes, never with picture pixels. All users
// of a picture share one copy. Null when there is none.
KV_API QPixmap picture(const QString& name);
