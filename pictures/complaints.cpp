#include "complaints.h"

#include <QSet>
#include <cstdio>

namespace {

/** Every picture is drawn at two scales, so the same fault turns up twice. */
QSet<QString> said;

} // namespace

void complain(const QString& object, const QString& fault)
{
    const QString line = object + ": " + fault;
    if (said.contains(line))
        return;
    said << line;
    std::fprintf(stderr, "error: %s\n", qPrintable(line));
}

int complaintCount()
{
    return int(said.size());
}
