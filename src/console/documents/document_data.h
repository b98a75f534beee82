#pragma once

#include <cstdint>

#include <QByteArray>
#include <QByteArrayList>

#include "com/api.h"
#include "com/fixed_types.h"
#include "console/assistants/mode_images.h"

struct EditorCore;

// All that the editor has, as the bytes of a document. The kind is the number of an extension that EditorDocument
// registers. A document that is damaged or of another kind is refused before anything changes.

// Saves the user's own sound in place of the one that a compare or a choice plays.
KV_API bool saveEditorDocument(EditorCore& core, QByteArray& document, const ModeImages& own);
// Returns sounds and settings, but not the selected part. Without `own`, the user's own sound is saved.
KV_API QByteArray documentOfSounds(EditorCore& core);
KV_API QByteArray documentOfSounds(EditorCore& core, const ModeImages& own);
KV_API HRESULT testEditorDocument(EditorCore& core, const QByteArray& document, int kind); // like DSL_loadTest
KV_API bool loadEditorDocument(EditorCore& core, const QByteArray& document, int kind);

// Hashes of all that documents have, except values that change without an edit. Equal sounds have equal hashes. The
// hashes are only made again after something has changed: models and the files in the memory count their changes.
class ComparedSounds {
public:
    explicit ComparedSounds(EditorCore& core) : m_core(core) {}

    // Returns one hash for each CEditorProjectFile::Section, and one of the stored voices at the end. Empty: the sounds
    // can't be read.
    QByteArrayList hashes(const ModeImages& own); // own: as in saveEditorDocument()
    // Differs from an earlier hash after any change, also of values that count as no edit. Takes far less time than
    // saving a document.
    QByteArray hashOfSource(const ModeImages& own) const;

private:
    QByteArray hashOfStoredVoices();

    // What the hashes were made of.
    struct Source {
        std::uint64_t changesOfFiles = 0;
        std::uint64_t changesOfModels = 0;
        bool isVoiceMode = false;
        ModeImages hidden{}; // the sound of the other mode
        ModeImages own{};

        bool operator==(const Source&) const = default;
    };
    Source source(const ModeImages& own) const;

    EditorCore& m_core;
    Source m_source;
    QByteArrayList m_hashes;
};
