#pragma once

#include "mainEditor_addon/library_browser/LibrarySuperClass.h"

// Multis that come with the device.
class KV_API LibraryMulti : public LibrarySuperClass {
    Q_OBJECT

public:
    explicit LibraryMulti(MainEditorIEditorExtensions& window);

    void setPart(int part, int index, bool fromLibrary) override;

public slots:
    void programChange(int item) override;
};
