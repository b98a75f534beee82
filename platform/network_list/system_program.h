#pragma once

#include <QProcess>
#include <QStandardPaths>

// Runs a program of the system to its end, without a shell and without input. Returns its exit status. -1: there is no
// such program, or it has crashed.
inline int runSystemProgram(QProcess& process, const QString& name, const QStringList& arguments)
{
    QString path = QStandardPaths::findExecutable(name);
    // Programs for administrators are in /usr/sbin, which not every user's PATH contains.
    if (path.isEmpty())
        path = QStandardPaths::findExecutable(name, {"/usr/sbin"});
    if (path.isEmpty())
        return -1;
    process.setStandardInputFile(QProcess::nullDevice());
    process.start(path, arguments);
    return process.waitForFinished(-1) && process.exitStatus() == QProcess::NormalExit ? process.exitCode() : -1;
}
