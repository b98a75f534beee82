#pragma once

#include <QStringList>

// What is wrong with a picture is said on the error output, and the program then ends with an error,
// so that the build stops with the name of the object in question.
void complain(const QString& object, const QString& fault);

// What was said so far, and forgets it.
QStringList takeComplaints();
