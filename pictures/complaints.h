#pragma once

#include <QStringList>

// Writes a fault of a picture to the error output, with the name of the object. The program then ends with an error,
// which stops the build.
void complain(const QString& object, const QString& fault);

// Returns the complaints so far, and forgets them.
QStringList takeComplaints();
