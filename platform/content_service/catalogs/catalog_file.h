#pragma once

#include <map>
#include <memory>
#include <string>

#include "content_service/data.h"

namespace ContSrv {

// What a catalog says of one content.
struct CatalogEntry {
    unsigned char flag = 0;
    std::string name;
    std::string fileName; // empty when the content has no file
};

using Catalog = std::map<unsigned int, CatalogEntry>; // by content number

// Entries of a damaged catalog are read up to the damage; a missing catalog is empty.
Catalog readCatalog(const std::string& path);
KV_API std::unique_ptr<Data> makeCatalogData(const Catalog& catalog);
_ContSrvResult writeCatalog(const std::string& path, const Catalog& catalog);

// The favourite marks of all voices that have any.
using FavoriteMarks = std::map<unsigned int, _ContFavoriteFlag>;

// A damaged file counts as none.
FavoriteMarks readFavorites(const std::string& path);
// Without marks there is no file.
_ContSrvResult writeFavorites(const std::string& path, const FavoriteMarks& marks);

} // namespace ContSrv
