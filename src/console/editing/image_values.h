#pragma once

#include <string>
#include <string_view>
#include <vector>

#include <QByteArray>

#include "com/api.h"
#include "memapi/model_service_interface.h"

// Where an image of a model has a value, or a whole block (-1).
qsizetype placeInImage(const TMemLeaf& value);
// Copies such a value or block from one image to another.
void copyImageValue(const TMemLeaf& value, const QByteArray& from, QByteArray& to);
// Whether two images have the same there, and which values of the block they don't.
bool isSameInImages(const TMemLeaf& value, const QByteArray& one, const QByteArray& other);
KV_API std::vector<TMemLeaf> changedValues(ModelSrv::ModelPart& block, const QByteArray& before,
                                           const QByteArray& after);
// A name, without the blanks that the device fills it up with.
std::string imageText(const TMemLeaf& value, const QByteArray& image);
// Writes a name, as much of it as there is room for.
void setImageText(const TMemLeaf& value, std::string_view text, QByteArray& image);
