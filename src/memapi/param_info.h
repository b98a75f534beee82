#pragma once

#include <QVariant>

#include "com/api.h"
#include "com/fixed_types.h"

class QDataStream;
class TMemProxy;

// A value and its address. In a stream such records follow one another without count or end mark: they
// carry copied parameters, undo steps and restored values.
struct TParamInfo {
    short element = -1;
    short channel = -1;
    short parameter = -1;
    LONG value = 0;
    QVariant variant; // the value as the stream carries it; invalid in a record that was not read
};

class KV_API TParamInfoWriter : public TParamInfo {
public:
    // The constructors also write the record into the stream, if it isn't null. parameter: -1 is the proxy's own.
    TParamInfoWriter(TMemProxy& proxy, int value, QDataStream* stream, short parameter = -1);
    TParamInfoWriter(TMemProxy& proxy, const QVariant& value, QDataStream* stream, short parameter = -1);
    TParamInfoWriter(const TParamInfo& record, QDataStream* stream);

    void write(QDataStream& stream) const;
};

class KV_API TParamInfoReader : public TParamInfo {
public:
    explicit TParamInfoReader(QDataStream* stream);

    void read(QDataStream& stream);
};
