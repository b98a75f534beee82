#pragma once

#include <QLockFile>

#include "host/editor_component.h"
#include "host/editor_window.h"

// One run of the program: the editor in its window, with the project of the run before.
class Session {
public:
    explicit Session(EditorWindow& window);

    bool isOnlyOne(); // two would overwrite each other's project
    bool start(const QString& document, QString& error);

private:
    void openProject();
    bool saveProject();

    EditorWindow& m_window;
    const QString m_path;
    QLockFile m_lock;
    EditorComponent m_editor;
    QByteArray m_windowStates;
};
