#pragma once

#include <QPixmap>
#include <QStringList>

#include "com/api.h"

// The picture under the pointer while entries of a list are dragged: the first names, each fainter than the one before.
KV_API QPixmap dragPicture(const QStringList& names, qreal pixelRatio);
