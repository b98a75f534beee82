/*
 * Finds, names, marks and removes contents in the factory's and the user's folders. A call looks
 * up the type's ContentKind, locks, resolves the number to the one it is stored under, and lets
 * isUserPlace() choose between the user's and the factory's side. Catalogs and marks are read at
 * first use and then kept in memory; changes to the user's catalogs go through keepCatalog(),
 * which writes at once or, while postponing, only notes the type. Public methods call each other
 * with m_mutex held, so it must be a recursive mutex.
 */
#include "content_service/catalogs/content_library.h"

#include <algorithm>
#include <iterator>
#include <ranges>
#include <utility>

#include "content_service/file.h"

namespace ContSrv {

namespace {

std::string withSlash(const char* directory)
{
    std::string name = directory ? directory : "";
    // An empty directory stays empty, since the path methods take that as "no directory". A slash
    // alone would lead to the root folder.
    return name.empty() || name.ends_with('/') ? name : name + '/';
}

} // namespace

ContentLibrary::ContentLibrary(const char* presetDirectory, const char* userDirectory, unsigned int multiSum,
                               unsigned int mixingVoiceLimit)
    : m_presetDirectory(withSlash(presetDirectory)), m_userDirectory(withSlash(userDirectory)), m_multiSum(multiSum),
      m_mixingVoiceLimit(mixingVoiceLimit ? mixingVoiceLimit : multiSum * MixingVoicesPerMulti)
{
}

std::string ContentLibrary::getFactoryFilePath(const std::string& name) const
{
    return m_presetDirectory.empty() ? std::string() : m_presetDirectory + "contents/" + name;
}

std::string ContentLibrary::getUserFilePath(const std::string& name) const
{
    return m_userDirectory.empty() ? std::string() : m_userDirectory + "contents/current/" + name;
}

std::string ContentLibrary::getUserFolder(const ContentKind& kind) const
{
    return getUserFilePath(std::string(kind.folder) + "/");
}

std::string ContentLibrary::getUserCatalogPath(const ContentKind& kind) const
{
    return getUserFilePath(std::string(kind.folder) + ".cfg");
}

std::string ContentLibrary::getFavoritesPath() const
{
    return getUserFilePath("favorite.fvt");
}

const Catalog& ContentLibrary::getFactoryCatalog(const ContentKind& kind)
{
    // try_emplace() leaves an empty catalog at the first call, so the file is read once, and a
    // type without factory contents never reads one.
    const auto [catalog, isNew] = m_factoryCatalogs.try_emplace(kind.type);
    if (isNew && kind.factory)
        catalog->second = readCatalog(getFactoryFilePath(std::string(kind.folder) + ".cfg"));
    return catalog->second;
}

Catalog& ContentLibrary::getUserCatalog(const ContentKind& kind)
{
    // The reference leads into the kept catalog, so changes through it are seen by later calls. It
    // ends with reload().
    const auto [catalog, isNew] = m_userCatalogs.try_emplace(kind.type);
    if (isNew && kind.user)
        catalog->second = readCatalog(getUserCatalogPath(kind));
    return catalog->second;
}

FavoriteMarks& ContentLibrary::getFavorites()
{
    if (!m_favorites)
        m_favorites = readFavorites(getFavoritesPath());
    return *m_favorites;
}

unsigned int ContentLibrary::resolve(_ContType type, unsigned int number) const
{
    // With multi 2 as the current one, 0x3F3C05 becomes part 5 of that multi, 0x3F8285. The result
    // lies outside the bank, so resolving it a second time changes nothing; setName() relies on
    // this when it passes a resolved number on.
    return type == ContType_Voice && isMixingVoiceBank(number)
               ? makeMixingVoiceNumber(m_currentMulti, number % MixingVoicesPerMulti)
               : number;
}

// Expects a resolved number, because the bank 0x3F3C00 is no user voice bank. It tells whether the
// user may have a content here, not whether there is one.
bool ContentLibrary::isUserPlace(const ContentKind& kind, unsigned int number) const
{
    if (!kind.user || m_userDirectory.empty())
        return false;
    switch (kind.type) {
    case ContType_Voice:
        return isUserVoiceNumber(number);
    case ContType_Multi:
        return number < m_multiSum;
    default:
        return number <= 0xFFFF;
    }
}

std::string ContentLibrary::getUserPath(const ContentKind& kind, unsigned int number) const
{
    return getUserFilePath(std::string(kind.folder) + "/" + makeContentFileName(kind, number));
}

bool ContentLibrary::isStored(const ContentKind& kind, unsigned int number) const
{
    return File::exists(getUserPath(kind, number).c_str());
}

_ContFavoriteFlag ContentLibrary::getFavorite(_ContType type, unsigned int number)
{
    if (type != ContType_Voice)
        return ContFavoriteFlag_None;
    const auto mark = getFavorites().find(number);
    return mark == getFavorites().end() ? ContFavoriteFlag_None : mark->second;
}

_ContSrvResult ContentLibrary::getInformation(_ContType type, unsigned int number, _ContentInfo& information)
{
    const ContentKind* kind = findContentKind(type);
    if (!kind)
        return ContSrvResult_NothingThere;
    const std::lock_guard lock(m_mutex);
    // Lookups use the resolved number, but the caller gets back the number it asked for.
    const unsigned int kept = resolve(type, number);
    const bool isUsers = isUserPlace(*kind, kept);
    const Catalog& catalog = isUsers ? getUserCatalog(*kind) : getFactoryCatalog(*kind);
    const auto entry = catalog.find(kept);
    // Factory contents exist only through their catalog. A user's place exists even without an
    // entry; there the file decides whether it is empty, and the catalog only supplies the name.
    if (!isUsers && entry == catalog.end())
        return ContSrvResult_NothingThere;

    const bool isEmpty = isUsers && !isStored(*kind, kept);
    information.type = type;
    information.number = number;
    // An entry can outlive its file, so the name of an empty place is not shown.
    information.name = isEmpty || entry == catalog.end() ? std::string() : entry->second.name;
    information.favoriteFlag = getFavorite(type, kept);
    return isEmpty ? ContSrvResult_Empty : ContSrvResult_Success;
}

_ContSrvResult ContentLibrary::getInformationList(_ContType type, std::vector<_ContentInfo>& list)
{
    list.clear();
    const ContentKind* kind = findContentKind(type);
    if (!kind)
        return ContSrvResult_NothingThere;
    const std::lock_guard lock(m_mutex);
    for (const auto& [number, entry] : getFactoryCatalog(*kind))
        list.push_back({type, number, entry.name, getFavorite(type, number)});
    for (const auto& [number, entry] : getUserCatalog(*kind))
        if (isStored(*kind, number))
            list.push_back({type, number, entry.name, getFavorite(type, number)});
    return ContSrvResult_Success;
}

_ContSrvResult ContentLibrary::getPath(_ContType type, unsigned int number, std::string& path)
{
    const ContentKind* kind = findContentKind(type);
    if (!kind)
        return ContSrvResult_NothingThere;
    const std::lock_guard lock(m_mutex);
    const unsigned int kept = resolve(type, number);
    if (isUserPlace(*kind, kept)) {
        // The path is given even if there is no file yet.
        path = getUserPath(*kind, kept);
        return ContSrvResult_Success;
    }
    const Catalog& catalog = getFactoryCatalog(*kind);
    const auto entry = catalog.find(kept);
    // The name is also empty if readCatalog() refused it because of a "/".
    if (entry == catalog.end() || entry->second.fileName.empty())
        return ContSrvResult_NothingThere;
    path = getFactoryFilePath(std::string(kind->folder) + "/" + entry->second.fileName);
    return ContSrvResult_Success;
}

_ContSrvResult ContentLibrary::setName(_ContType type, unsigned int number, const std::string& name)
{
    const ContentKind* kind = findContentKind(type);
    const std::lock_guard lock(m_mutex);
    const unsigned int kept = resolve(type, number);
    if (!kind || !isUserPlace(*kind, kept))
        return ContSrvResult_NothingThere;
    Catalog& catalog = getUserCatalog(*kind);
    // This copy must be taken before catalog[kept], which creates a missing entry. If writing
    // fails, it brings back the old name or removes the new entry.
    const std::optional<CatalogEntry> before = findUserEntry(type, kept);
    CatalogEntry& entry = catalog[kept];
    entry.name = name.c_str(); // In the catalog, a zero byte would end the name, too.
    entry.fileName = makeContentFileName(*kind, kept);
    // While catalogs are postponed, this succeeds without writing, and a failure only shows in
    // writeChangedCatalog() or endPostponing().
    const _ContSrvResult result = keepCatalog(*kind);
    if (result != ContSrvResult_Success)
        restoreUserEntry(type, kept, before);
    return result;
}

// Returns a copy that later changes don't touch, to be given to restoreUserEntry(). For a number
// of the bank 0x3F3C00, the current multi must be the same in both calls, or another voice is
// restored.
std::optional<CatalogEntry> ContentLibrary::findUserEntry(_ContType type, unsigned int number)
{
    const ContentKind* kind = findContentKind(type);
    if (!kind)
        return std::nullopt;
    const std::lock_guard lock(m_mutex);
    const Catalog& catalog = getUserCatalog(*kind);
    const auto entry = catalog.find(resolve(type, number));
    return entry == catalog.end() ? std::nullopt : std::optional(entry->second);
}

// No entry means that there was none before, so the present one is removed.
void ContentLibrary::restoreUserEntry(_ContType type, unsigned int number, const std::optional<CatalogEntry>& entry)
{
    const ContentKind* kind = findContentKind(type);
    if (!kind)
        return;
    const std::lock_guard lock(m_mutex);
    Catalog& catalog = getUserCatalog(*kind);
    const unsigned int kept = resolve(type, number);
    if (entry)
        catalog[kept] = *entry;
    else
        catalog.erase(kept);
    keepCatalog(*kind);
}

_ContSrvResult ContentLibrary::setFavorite(_ContType type, unsigned int number, _ContFavoriteFlag flag)
{
    if (flag < ContFavoriteFlag_None || flag > ContFavoriteFlag_Second)
        return ContSrvResult_FormatError;
    const std::lock_guard lock(m_mutex);
    _ContentInfo information;
    // An empty place of the user can be marked, too; only NothingThere is refused.
    if (type != ContType_Voice || getInformation(type, number, information) == ContSrvResult_NothingThere)
        return ContSrvResult_NothingThere;
    if (information.favoriteFlag == flag)
        return ContSrvResult_Success;
    // "None" is stored as a missing mark. When the last one goes, writeFavorites() removes the
    // file.
    if (flag == ContFavoriteFlag_None)
        getFavorites().erase(resolve(type, number));
    else
        getFavorites()[resolve(type, number)] = flag;
    return writeFavorites(getFavoritesPath(), getFavorites());
}

_ContSrvResult ContentLibrary::remove(_ContType type, unsigned int number)
{
    const ContentKind* kind = findContentKind(type);
    if (!kind || !kind->user)
        return ContSrvResult_NothingThere;
    const std::lock_guard lock(m_mutex);
    Catalog& catalog = getUserCatalog(*kind);
    std::vector<unsigned int> numbers;
    // The numbers are copied because the loop below erases entries from the same catalog. Only
    // contents with an entry are reached this way.
    if (number == ContentNumber_All)
        std::ranges::copy(std::views::keys(catalog), std::back_inserter(numbers));
    else if (const unsigned int kept = resolve(type, number); isUserPlace(*kind, kept))
        numbers.push_back(kept);

    bool isRemoved = type == ContType_Multi; // The place of a multi is always there.
    bool hasFailed = false;
    bool changed = false;
    for (const unsigned int content : numbers) {
        const _ContSrvResult removed = File::remove(getUserPath(*kind, content).c_str());
        isRemoved |= removed == ContSrvResult_Success;
        if (removed == ContSrvResult_RemoveError)
            hasFailed = true; // The file stays, and so does its name.
        else
            changed |= catalog.erase(content) > 0;
    }
    // One write covers all the numbers.
    if (changed)
        keepCatalog(*kind);
    // A single failure decides the result, even if other contents have been removed.
    if (hasFailed)
        return ContSrvResult_RemoveError;
    return isRemoved ? ContSrvResult_Success : ContSrvResult_NothingThere;
}

// Called with m_mutex held. While postponing, many changes to one type end in a single write.
_ContSrvResult ContentLibrary::keepCatalog(const ContentKind& kind)
{
    if (!m_postponesCatalogs)
        return writeCatalog(getUserCatalogPath(kind), getUserCatalog(kind));
    m_changedCatalogs.insert(kind.type);
    return ContSrvResult_Success;
}

bool ContentLibrary::postponeCatalogs()
{
    const std::lock_guard lock(m_mutex);
    // True only for the call that starts the postponing. A caller that gets false is inside
    // another's postponing and can leave endPostponing() to that one.
    return !std::exchange(m_postponesCatalogs, true);
}

// Takes the type by value, since endPostponing() passes an element of the very set that erase()
// shrinks.
_ContSrvResult ContentLibrary::writeChangedCatalog(_ContType type)
{
    const std::lock_guard lock(m_mutex);
    // The type leaves the set before the write, whether or not that succeeds. Otherwise a catalog
    // that can't be written would keep the loop in endPostponing() running forever.
    return m_changedCatalogs.erase(type) > 0
               ? writeCatalog(getUserCatalogPath(*findContentKind(type)), getUserCatalog(*findContentKind(type)))
               : ContSrvResult_Success;
}

_ContSrvResult ContentLibrary::endPostponing()
{
    const std::lock_guard lock(m_mutex);
    m_postponesCatalogs = false;
    _ContSrvResult result = ContSrvResult_Success;
    while (!m_changedCatalogs.empty()) {
        const _ContSrvResult written = writeChangedCatalog(*m_changedCatalogs.begin());
        // The other catalogs are still written after a failure; the last failure is returned.
        if (written != ContSrvResult_Success)
            result = written;
    }
    return result;
}

// Gives a newly stored file an entry with an empty name, so that getInformationList() finds it. An
// existing entry keeps its name. For "005-Multi.mlt" in the user's multi folder, that is entry 5
// of the multis.
void ContentLibrary::noteStored(const std::string& path)
{
    // Without a slash, rfind() gives npos, and adding 1 wraps to 0: the whole path is the name.
    const auto nameStart = path.rfind('/') + 1;
    for (int type = ContType_Multi; type <= ContType_InitTemplate; ++type) {
        const ContentKind* kind = findContentKind(static_cast<_ContType>(type));
        // Types with the same folder name don't clash, as only one of them is the user's.
        if (!kind || !kind->user || path.compare(0, nameStart, getUserFolder(*kind)) != 0)
            continue;
        const std::lock_guard lock(m_mutex);
        const unsigned int number = parseContentFileName(*kind, path.substr(nameStart));
        if (isUserPlace(*kind, number) && !getUserCatalog(*kind).contains(number))
            setName(kind->type, number, {});
    }
}

unsigned int ContentLibrary::findFreeNumber(_ContType type, unsigned int first, unsigned int last)
{
    const ContentKind* kind = findContentKind(type);
    const std::lock_guard lock(m_mutex);
    // Both ends are included. A number is free only if it has neither an entry nor a file, since
    // each can exist without the other. An unknown type skips the loop.
    for (unsigned int number = first; kind && number <= last; ++number)
        if (isUserPlace(*kind, number) && !getUserCatalog(*kind).contains(number) && !isStored(*kind, number))
            return number;
    return ContentNumber_Void;
}

void ContentLibrary::reload()
{
    const std::lock_guard lock(m_mutex);
    // The next access reads the files again. The factory's catalogs stay in memory.
    m_userCatalogs.clear();
    m_favorites.reset();
}

} // namespace ContSrv
