#pragma once

#include <future>

#include <QFile>
#include <QTimer>

#include "host/editor_component.h"
#include "host/editor_window.h"

// One run of the program: the editor in its window, with the project of the run before.
class Session {
public:
    explicit Session(EditorWindow& window);

    bool lockProject(); // false: the program already runs. Two would overwrite each other's project
    bool start(const QString& document, QString& error);

private:
    void openProject();
    void showDocumentInTitle();
    void keepProject();
    bool saveProject();

    EditorWindow& m_window;
    const QString m_path;
    QFile m_lock;
    EditorComponent m_editor;
    QByteArray m_windows; // the windows' last states, taken while no window was still opening
    QTimer m_clock;
    Project m_kept; // outline of the project that was written last
    std::future<bool> m_writing;
};
