#pragma once

#include "strips/cell.h"

struct ControlStyle;
struct EffectTables;

// The panels on which the modelled effects are set. They are drawn from the tables with which the program places its
// controls; a cell's word names the effect's folder.
namespace effect {

const EffectTables& tablesOf(const QString& folder);
// The name of an effect's picture; empty if there is none with this number.
QString pictureName(const EffectTables& tables, int id);
// What the program knows of the control that a strip shows.
const ControlStyle& styleOf(const Cell& cell);

void frontPanel(Canvas& c, const Cell& cell);
// The part of a panel that can be without effect, as it looks then.
void dimmedPart(Canvas& c, const Cell& cell);
void namePlate(Canvas& c, const Cell& cell);

} // namespace effect
