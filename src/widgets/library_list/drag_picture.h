#pragma once

#include <QPixmap>
#include <QStringList>

#include "com/api.h"

// What people see under the pointer while they drag entries of a list: the first names, each fainter than the one
// before.
KV_API QPixmap dragPicture(const QStringList& names, qreal pixelRatio);
