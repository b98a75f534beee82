#pragma once

#include <string>
#include <string_view>
#include <vector>

#include <QByteArray>

#include "com/api.h"
#include "memapi/model_service_interface.h"

// An image has all values of a model in a row. A leaf names one of them, or with the index -1 a whole block.

// The position of the value in an image.
qsizetype placeInImage(const TMemLeaf& value);
// Copies the value from one image to another.
void copyImageValue(const TMemLeaf& value, const QByteArray& from, QByteArray& to);
// Whether the value is the same in two images.
bool isSameInImages(const TMemLeaf& value, const QByteArray& one, const QByteArray& other);
// The values of the block that differ between the images.
KV_API std::vector<TMemLeaf> changedValues(ModelSrv::ModelPart& block, const QByteArray& before,
                                           const QByteArray& after);
// Returns a name without the blanks that the device fills it up with.
std::string imageText(const TMemLeaf& value, const QByteArray& image);
// Writes a name, as much of it as there is room for.
void setImageText(const TMemLeaf& value, std::string_view text, QByteArray& image);
