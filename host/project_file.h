#pragma once

#include <optional>

#include <QByteArray>
#include <QString>

// What the program keeps from one start to the next.
struct Project {
    QByteArray editor;          // sounds and settings, as the editor wrote them
    QByteArray windows;         // the windows that were open, and their places
    bool isUnsaved = false;     // the document has unsaved changes
    QString document;           // the path of the document's file, if it has one
    QByteArray documentHash;    // hash of the document's file when it was last read or written
    bool hasOtherMulti = false; // the document's file may have sounds that the editor lacks; see DSL_hasOtherMulti()
    QByteArray savedContent;    // what the document's file has, as the editor knows it; older versions don't write it

    bool operator==(const Project&) const = default;
};

QString projectPath(); // makes the folder if it is missing

// Returns nothing, with an error, if the file cannot be read or is damaged.
std::optional<Project> readProject(const QString& path, QString& error);

// The old file stays until the new one is complete.
bool writeProject(const QString& path, const Project& project, QString& error);
