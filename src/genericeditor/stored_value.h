#pragma once

#include <algorithm>
#include <initializer_list>

#include <QDataStream>
#include <QIODevice>
#include <QVariant>

using ValueTypes = std::initializer_list<QMetaType::Type>;

inline bool isOneOf(ValueTypes types, int type)
{
    return std::ranges::find(types, type) != types.end();
}

// Reads a value from a file. A value of any other type counts as damage and is not read: lists within lists could use
// up the stack.
inline void readValue(QDataStream& stream, QVariant& value, ValueTypes types)
{
    QDataStream type(stream.device()->peek(sizeof(qint32)));
    type.setByteOrder(stream.byteOrder());
    qint32 number = 0;
    type >> number;
    if (isOneOf(types, number))
        stream >> value;
    else
        stream.setStatus(QDataStream::ReadCorruptData);
}
