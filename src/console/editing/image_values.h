#pragma once

#include <string_view>

#include <QByteArray>

#include "memapi/model_service_interface.h"

// Where an image of a model has a value, or a whole block (-1).
qsizetype placeInImage(const TMemLeaf& value);
// Copies it from one image to another.
void copyImageValue(const TMemLeaf& value, const QByteArray& from, QByteArray& to);
// Writes a name, as much of it as there is room for.
void setImageText(const TMemLeaf& value, std::string_view text, QByteArray& image);
