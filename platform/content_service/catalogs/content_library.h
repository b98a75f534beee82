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

// The contents below the factory's and the user's folder. Catalogs and favourites are read at their first use
// and kept; every change goes to the files at once, unless that is
// postponed. Safe to use from every thread.
class ContentLibrary {
public:
    ContentLibrary(const char* presetDirectory, const char* userDirectory, unsigned int multiSum,
                   unsigned int mixingVoiceLimit);

    const std::string& getPresetDirectory() const { return m_presetDirectory; }
    std::string getUserFolder(const ContentKind& kind) const;

    // The operations mean what they mean in Interface and Work.
    _ContSrvResult getInformation(_ContType type, unsigned int number, _ContentInfo& information);
    _ContSrvResult getInformationList(_ContType type, std::vector<_ContentInfo>& list);
    _ContSrvResult getPath(_ContType type, unsigned int number, std::string& path);
    _ContSrvResult setName(_ContType type, unsigned int number, const std::string& name);
    // How the catalog names a content; nothing when it doesn't. The old entry comes back when a new content could not
    // be stored.
    std::optional<CatalogEntry> findUserEntry(_ContType type, unsigned int number);
    void restoreUserEntry(_ContType type, unsigned int number, const std::optional<CatalogEntry>& entry);
    _ContSrvResult setFavorite(_ContType type, unsigned int number, _ContFavoriteFlag flag);
    _ContSrvResult remove(_ContType type, unsigned int number);

    _ContSrvResult setCurrentMulti(_ContType type, unsigned int multi);
    _ContSrvResult countMixingVoices(_ContType type, unsigned int multi, unsigned int& used, unsigned int& maximum);
    _ContSrvResult copyMixingVoices(unsigned int sourceMulti, unsigned int sourceVoice, unsigned int targetMulti,
                                    unsigned int targetVoice);
    _ContSrvResult removeMixingVoices(_ContType type, unsigned int multi, unsigned int voice);

    // A file was written that may be a content's: sees to it that the catalog has it.
    void noteStored(const std::string& path);
    // The lowest number of a place from first to last that is neither used nor named; void when there is none.
    unsigned int findFreeNumber(_ContType type, unsigned int first, unsigned int last);
    // Forgets the user's catalogs and favourites, which are then read again.
    void reload();

    // Many contents are stored: until the end, a changed catalog is written only when it is asked for. False when
    // that is so already; whoever began it ends it.
    bool postponeCatalogs();
    _ContSrvResult writeChangedCatalog(_ContType type);
    _ContSrvResult endPostponing();

    std::atomic<int> transfers = 0; // project files being loaded or saved

private:
    const Catalog& getFactoryCatalog(const ContentKind& kind);
    Catalog& getUserCatalog(const ContentKind& kind);
    FavoriteMarks& getFavorites();
    _ContSrvResult keepCatalog(const ContentKind& kind);
    // Empty when there is no such folder.
    std::string getFactoryFilePath(const std::string& name) const;
    std::string getUserFilePath(const std::string& name) const;
    std::string getUserCatalogPath(const ContentKind& kind) const;
    std::string getFavoritesPath() const;

    // The number under which a content is kept: a voice of the mixing bank belongs to the current multi.
    unsigned int resolve(_ContType type, unsigned int number) const;
    bool isUserPlace(const ContentKind& kind, unsigned int number) const;
    std::string getUserPath(const ContentKind& kind, unsigned int number) const;
    bool isStored(const ContentKind& kind, unsigned int number) const;
    _ContFavoriteFlag getFavorite(_ContType type, unsigned int number);
    std::vector<unsigned int> getMixingParts(unsigned int multi, unsigned int voice) const;

    const std::string m_presetDirectory; // both end with "/" or are empty
    const std::string m_userDirectory;
    const unsigned int m_multiSum;
    const unsigned int m_mixingVoiceLimit;

    std::recursive_mutex m_mutex;
    std::map<_ContType, Catalog> m_factoryCatalogs;
    std::map<_ContType, Catalog> m_userCatalogs;
    std::optional<FavoriteMarks> m_favorites;
    unsigned int m_currentMulti = 0;
    bool m_postponesCatalogs = false;
    std::set<_ContType> m_changedCatalogs; // and not written yet
};

// Notes a project file that is being loaded or saved. The library may be null.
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
