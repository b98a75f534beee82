#pragma once

#include <atomic>
#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "content_service/catalogs/catalog_file.h"
#include "content_service/catalogs/content_kinds.h"

namespace ContSrv {

// The contents in the factory's and the user's folder. Catalogs and favourites are read at their first use and kept in
// memory. Every change is written at once; only catalogs wait between postponeCatalogs() and endPostponing(). Safe to
// use from every thread.
class ContentLibrary {
public:
    ContentLibrary(const char* presetDirectory, const char* userDirectory, unsigned int multiSum,
                   unsigned int mixingVoiceLimit);

    const std::string& getPresetDirectory() const { return m_presetDirectory; }
    std::string getUserFolder(const ContentKind& kind) const;

    // The classes Interface and Work describe these operations.
    _ContSrvResult getInformation(_ContType type, unsigned int number, _ContentInfo& information);
    _ContSrvResult getInformationList(_ContType type, std::vector<_ContentInfo>& list);
    _ContSrvResult getPath(_ContType type, unsigned int number, std::string& path);
    _ContSrvResult setName(_ContType type, unsigned int number, const std::string& name);
    // The catalog's entry for a content, if there is one. If a new content can't be stored, restoreUserEntry() brings
    // the old entry back.
    std::optional<CatalogEntry> findUserEntry(_ContType type, unsigned int number);
    void restoreUserEntry(_ContType type, unsigned int number, const std::optional<CatalogEntry>& entry);
    _ContSrvResult setFavorite(_ContType type, unsigned int number, _ContFavoriteFlag flag);
    _ContSrvResult remove(_ContType type, unsigned int number);

    _ContSrvResult setCurrentMulti(_ContType type, unsigned int multi);
    _ContSrvResult countMixingVoices(_ContType type, unsigned int multi, unsigned int& used, unsigned int& maximum);
    _ContSrvResult copyMixingVoices(unsigned int sourceMulti, unsigned int sourceVoice, unsigned int targetMulti,
                                    unsigned int targetVoice);
    _ContSrvResult removeMixingVoices(_ContType type, unsigned int multi, unsigned int voice);

    // Call it after a file was written. If the file is a content's, it gets an entry in the catalog.
    void noteStored(const std::string& path);
    // The lowest number from first to last that the user may use, and that has neither an entry in the catalog nor a
    // file. Void: there is none.
    unsigned int findFreeNumber(_ContType type, unsigned int first, unsigned int last);
    // Forgets the user's catalogs and favourites. They are read again when they are needed.
    void reload();

    // Call it before many contents are stored. Until endPostponing(), only writeChangedCatalog() writes catalogs.
    // Returns false if writing is postponed already: then the caller must not end it.
    bool postponeCatalogs();
    _ContSrvResult writeChangedCatalog(_ContType type);
    _ContSrvResult endPostponing();

    std::atomic<int> transfers = 0; // number of project files that are being loaded or saved

private:
    const Catalog& getFactoryCatalog(const ContentKind& kind);
    Catalog& getUserCatalog(const ContentKind& kind);
    FavoriteMarks& getFavorites();
    _ContSrvResult keepCatalog(const ContentKind& kind);
    // Empty: there is no factory folder.
    std::string getFactoryFilePath(const std::string& name) const;
    std::string getUserFilePath(const std::string& name) const;
    std::string getUserCatalogPath(const ContentKind& kind) const;
    std::string getFavoritesPath() const;

    // The number under which a content is stored. For the mixing bank, this is a voice of the current multi.
    unsigned int resolve(_ContType type, unsigned int number) const;
    bool isUserPlace(const ContentKind& kind, unsigned int number) const;
    std::string getUserPath(const ContentKind& kind, unsigned int number) const;
    bool isStored(const ContentKind& kind, unsigned int number) const;
    _ContFavoriteFlag getFavorite(_ContType type, unsigned int number);
    std::vector<unsigned int> getMixingParts(unsigned int multi, unsigned int voice) const;

    const std::string m_presetDirectory; // ends with "/" or is empty, like m_userDirectory
    const std::string m_userDirectory;
    const unsigned int m_multiSum;
    const unsigned int m_mixingVoiceLimit;

    std::recursive_mutex m_mutex;
    std::map<_ContType, Catalog> m_factoryCatalogs;
    std::map<_ContType, Catalog> m_userCatalogs;
    std::optional<FavoriteMarks> m_favorites;
    unsigned int m_currentMulti = 0;
    bool m_postponesCatalogs = false;
    std::set<_ContType> m_changedCatalogs; // changed, but not written yet
};

// As long as it lives, a project file counts as being loaded or saved. The library may be null.
class TransferMark {
public:
    explicit TransferMark(ContentLibrary* library) : m_library(library) { add(1); }
    TransferMark(const TransferMark&) = delete;
    TransferMark& operator=(const TransferMark&) = delete;
    ~TransferMark() { add(-1); }

private:
    void add(int count)
    {
        if (m_library)
            m_library->transfers += count;
    }

    ContentLibrary* m_library;
};

} // namespace ContSrv
