#pragma once

#include "strips/cell.h"

struct ControlStyle;
struct EffectTables;

// The front panels of the modelled effects. They are drawn from the same tables with which the program places their
// controls. The word of a cell is the effect's folder.
namespace effect {

const EffectTables& tablesOf(const QString& folder);
// Returns the name of an effect's picture, or an empty text if none has this number.
QString pictureName(const EffectTables& tables, int id);
// Returns the style of the control that a strip shows, as the program knows it.
const ControlStyle& styleOf(const Cell& cell);

void frontPanel(Canvas& c, const Cell& cell);
// Draws the part of a panel that can be dimmed (DimmedArea) in its dimmed look.
void dimmedPart(Canvas& c, const Cell& cell);
void namePlate(Canvas& c, const Cell& cell);

} // namespace effect
