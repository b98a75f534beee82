#pragma once

#include <QByteArray>

#include "memapi/model_service_interface.h"

// Copies a value, or a whole block (-1), from one image of its model to another.
void copyImageValue(const TMemLeaf& value, const QByteArray& from, QByteArray& to);
