#include "complaints.h"

#include <cstdio>
#include <utility>

namespace {

// Every picture is drawn at two scales, so the same fault turns up twice.
QStringList said;

} // namespace

void complain(const QString& object, const QString& fault)
{
    const QString line = object + ": " + fault;
    if (said.contains(line))
        return;
    said << line;
    std::fprintf(stderr, "error: %s\n", qPrintable(line));
}

QStringList takeComplaints()
{
    return std::exchange(said, {});
}
