#pragma once

#include <optional>

#include <QByteArray>
#include <QString>

// What the program keeps from one start to the next.
struct Project {
    QByteArray editor;          // sounds and settings, as the editor wrote them
    QByteArray windows;         // which were open, and where
    bool isUnsaved = false;     // as a document
    QString document;           // the path that it was saved to or opened from, if any
    QByteArray documentHash;    // of what that file held
    bool hasOtherMulti = false; // than that file

    bool operator==(const Project&) const = default;
};

QString projectPath(); // its folder exists

// Nothing, with an error, when the file cannot be read or is damaged.
std::optional<Project> readProject(const QString& path, QString& error);

// The old file stays until the new one is complete.
bool writeProject(const QString& path, const Project& project, QString& error);
