#pragma once

#include "strips/cell.h"

struct EffectTables;

/**
 * The panels on which the modelled effects are set. They are drawn from the tables with which the program places its
 * controls; a cell's word names the effect's folder.
 */
namespace effect {

const EffectTables& tablesOf(const QString& folder);

void frontPanel(Canvas& c, const Cell& cell);
/** The part of a panel that can be without effect, as it looks then. */
void dimmedPart(Canvas& c, const Cell& cell);
void namePlate(Canvas& c, const Cell& cell);

} // namespace effect
