/*
 * Converts catalogs and favourite marks between maps in memory and their binary files. Readers
 * check each field before they use it: a catalog keeps the entries before the first damaged one,
 * while the marks are taken whole or not at all. Writers build the complete data in memory first
 * and then hand it to DataFile.
 */
#include "content_service/catalogs/catalog_file.h"

#include <cstdint>
#include <memory>

#include "content_service/data_file.h"

namespace ContSrv {

namespace {

constexpr unsigned int catalogHead = 0x50436864;   // "PChd"
constexpr unsigned int catalogEntry = 0x456E7472;  // "Entr"
constexpr unsigned int favoritesHead = 0x46566C31; // "FVl1"

std::unique_ptr<Data> readFile(const std::string& path)
{
    return std::unique_ptr<Data>(DataFile(path.c_str(), OpenMode_Read).openData());
}

bool readNumber(Data& data, unsigned int& number)
{
    // The 1 counts numbers, not bytes.
    return data.read(&number, 1) == 1;
}

bool readText(Data& data, std::string& text)
{
    const char* found = data.getStringPointer();
    if (!found)
        return false;
    text = found;
    // getStringPointer() doesn't move the position, so the text and its terminating zero are
    // skipped here.
    return data.seek(static_cast<int>(text.size()) + 1, 1) == 0;
}

bool readEntry(Data& data, Catalog& catalog)
{
    unsigned int head, length, number;
    CatalogEntry entry;
    if (!readNumber(data, head) || head != catalogEntry || !readNumber(data, length))
        return false;
    const unsigned int start = data.getPayloadPosition();
    // Comparing the length with what is left, before anything is added, keeps start + length from
    // wrapping in the checks below. The texts must also end within the length that the entry
    // declares.
    if (length > data.getSize() - start || !readNumber(data, number) || data.read(&entry.flag, 1) != 1
        || !readText(data, entry.name) || !readText(data, entry.fileName) || data.getPayloadPosition() > start + length)
        return false;
    // A name with "/" could lead out of the content's folder.
    if (entry.fileName.find('/') != std::string::npos)
        entry.fileName.clear();
    // makeCatalogData() writes the numbers in ascending order, so the end is the right hint. If a
    // number comes twice, the later entry wins.
    catalog.insert_or_assign(catalog.end(), number, std::move(entry));
    // Going to the declared end skips whatever an entry holds after its file name.
    return data.seekPayload(start + length) == 0;
}

void writeNumbers(Data& data, std::initializer_list<unsigned int> numbers)
{
    data.write(numbers.begin(), static_cast<unsigned int>(numbers.size()));
}

void writeText(Data& data, const std::string& text)
{
    data.write(reinterpret_cast<const unsigned char*>(text.c_str()), static_cast<unsigned int>(text.size()) + 1);
}

} // namespace

Catalog readCatalog(const std::string& path)
{
    Catalog catalog;
    const auto data = readFile(path);
    unsigned int head, headLength, count;
    if (!data || !readNumber(*data, head) || head != catalogHead || !readNumber(*data, headLength) || headLength != 4
        || !readNumber(*data, count))
        return catalog;
    // A count that is too large does no harm, since readEntry() fails at the end of the data.
    while (count-- > 0 && readEntry(*data, catalog))
        ;
    return catalog;
}

std::unique_ptr<Data> makeCatalogData(const Catalog& catalog)
{
    auto data = std::make_unique<Data>();
    writeNumbers(*data, {catalogHead, 4, static_cast<unsigned int>(catalog.size())});
    for (const auto& [number, entry] : catalog) {
        // The 2 are the terminating zeros; the 5 below are the number's four bytes and the flag.
        // "Bass" with "005-Multi.mlt" gives 4 + 13 + 2 = 19, so the entry's length is 24.
        const auto textLength = entry.name.size() + entry.fileName.size() + 2;
        writeNumbers(*data, {catalogEntry, static_cast<unsigned int>(5 + textLength), number});
        data->write(&entry.flag, 1);
        writeText(*data, entry.name);
        writeText(*data, entry.fileName);
    }
    return data;
}

_ContSrvResult writeCatalog(const std::string& path, const Catalog& catalog)
{
    return DataFile(path.c_str(), OpenMode_Write).closeData(makeCatalogData(catalog).release());
}

FavoriteMarks readFavorites(const std::string& path)
{
    FavoriteMarks marks;
    const auto data = readFile(path);
    unsigned int head, count;
    // Eight bytes of head and count, then five for each mark: three marks need exactly 23 bytes.
    // The 64-bit product can't wrap for a huge count.
    if (!data || !readNumber(*data, head) || head != favoritesHead || !readNumber(*data, count)
        || data->getSize() != 8 + std::uint64_t{5} * count)
        return marks;
    while (count-- > 0) {
        unsigned int number;
        unsigned char flag;
        // One bad mark discards those already read, too.
        if (!readNumber(*data, number) || data->read(&flag, 1) != 1 || flag > ContFavoriteFlag_Second)
            return {};
        marks[number] = static_cast<_ContFavoriteFlag>(flag);
    }
    return marks;
}

_ContSrvResult writeFavorites(const std::string& path, const FavoriteMarks& marks)
{
    if (marks.empty()) {
        File::remove(path.c_str());
        return ContSrvResult_Success;
    }
    auto data = std::make_unique<Data>();
    writeNumbers(*data, {favoritesHead, static_cast<unsigned int>(marks.size())});
    for (const auto& [number, mark] : marks) {
        const auto flag = static_cast<unsigned char>(mark);
        writeNumbers(*data, {number});
        data->write(&flag, 1);
    }
    // release() gives up the ownership, so nothing here frees the data after the call.
    return DataFile(path.c_str(), OpenMode_Write).closeData(data.release());
}

} // namespace ContSrv
