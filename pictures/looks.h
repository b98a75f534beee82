#pragma once

#include "form.h"

// Returns a colour that a form names, such as "colour::value". Invalid: the text names no colour.
QColor namedColour(const QString& text);

// Adds to a control what its look sets and the pictures depend on. Forms don't repeat it. The looks are the classes in
// src/widgets/looks/.
void addLook(Widget& w, const QString& look);
