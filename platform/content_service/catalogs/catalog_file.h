#pragma once

#include <map>
#include <memory>
#include <string>

#include "content_service/data.h"

namespace ContSrv {

// A catalog's entry for one content.
struct CatalogEntry {
    unsigned char flag = 0;
    std::string name;
    std::string fileName; // empty: the content has no file
};

using Catalog = std::map<unsigned int, CatalogEntry>; // by content number

// Reads a damaged catalog up to the damage. A missing one is empty.
Catalog readCatalog(const std::string& path);
KV_API std::unique_ptr<Data> makeCatalogData(const Catalog& catalog);
_ContSrvResult writeCatalog(const std::string& path, const Catalog& catalog);

// The favourite marks, only for voices that have one.
using FavoriteMarks = std::map<unsigned int, _ContFavoriteFlag>;

// Returns no marks if the file is damaged.
FavoriteMarks readFavorites(const std::string& path);
// Removes the file if there are no marks.
_ContSrvResult writeFavorites(const std::string& path, const FavoriteMarks& marks);

} // namespace ContSrv
