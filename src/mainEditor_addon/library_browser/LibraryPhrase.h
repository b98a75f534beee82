#pragma once

#include <memory>

#include <QBuffer>

#include "mainEditor_addon/library_browser/LibrarySuperClass.h"

// Phrases that people hear a voice with. Each part has its own.
class KV_API LibraryPhrase : public LibrarySuperClass {
    Q_OBJECT

public:
    explicit LibraryPhrase(MainEditorIEditorExtensions& window);

    void setMemAPI(ZebIMemAPI& memory) override;
    void setPart(int part, int index, bool fromLibrary) override;

public slots:
    void programChange(int item) override;

private:
    void keepChoice() override;
    void giveUpChoice() override;

    int m_part = -1;
    bool m_isChanged = false;
    int m_savedPhrase = 0;
    std::unique_ptr<QBuffer> m_undoStep;
};
