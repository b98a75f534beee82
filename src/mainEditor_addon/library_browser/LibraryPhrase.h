#pragma once

#include "mainEditor_addon/library_browser/LibrarySuperClass.h"

// Phrases that people hear a voice with.
class KV_API LibraryPhrase : public LibrarySuperClass {
    Q_OBJECT

public:
    explicit LibraryPhrase(MainEditorIEditorExtensions& window);

    void setPart(int part, int index, bool fromLibrary) override;

public slots:
    void programChange(int item) override;
};
