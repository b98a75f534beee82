/*
 * Turns a chosen set of list entries into bytes for a drag, and back. The layout is little-endian:
 * the window in 4 bytes, the folder flag in 1, 3 of padding, the count in 4, then 4 for each
 * entry.
 */
#include "import_store_addon/import_block.h"

#include <QDataStream>
#include <QIODevice>
#include <QMimeData>

namespace {

const QString format = QStringLiteral("application/x-drevan-unit_kv-import");
constexpr quint64 headSize = 12;

} // namespace

std::optional<ImportBlock> ImportBlock::from(const QMimeData& data)
{
    const QByteArray bytes = data.data(format);
    QDataStream stream(bytes);
    stream.setByteOrder(QDataStream::LittleEndian);
    ImportBlock block;
    quint8 isFolder = 0;
    quint32 count = 0;
    stream >> block.window >> isFolder;
    stream.skipRawData(3);
    stream >> count;
    // The sum is done in 64 bits and comes before the resize: 0x40000001 entries take 4 bytes in
    // 32-bit arithmetic, and would pass for one.
    if (count == 0 || headSize + quint64(count) * sizeof(qint32) != quint64(bytes.size()) || isFolder > 1
        || (isFolder == 1 && count != 1))
        return {};
    block.isFolder = isFolder == 1;
    block.entries.resize(count);
    for (int& entry : block.entries)
        stream >> entry;
    return block;
}

QMimeData* ImportBlock::toMimeData() const
{
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    stream.setByteOrder(QDataStream::LittleEndian);
    stream << window << quint8(isFolder);
    stream.writeRawData("\0\0\0", 3);
    stream << quint32(entries.size());
    for (const int entry : entries)
        stream << entry;
    auto* data = new QMimeData;
    data->setData(format, bytes);
    return data;
}
