#include "memapi/param_info.h"

#include <QDataStream>

#include "memapi/mem_proxy.h"

TParamInfoWriter::TParamInfoWriter(TMemProxy& proxy, int value, QDataStream* stream, short parameter)
    : TParamInfoWriter({proxy.element, proxy.channel, parameter >= 0 ? parameter : proxy.parameter, value, value},
                       stream)
{
}

TParamInfoWriter::TParamInfoWriter(TMemProxy& proxy, const QVariant& value, QDataStream* stream, short parameter)
    : TParamInfoWriter({proxy.element, proxy.channel, parameter >= 0 ? parameter : proxy.parameter,
                        static_cast<LONG>(value.toUInt()), value},
                       stream)
{
}

TParamInfoWriter::TParamInfoWriter(const TParamInfo& record, QDataStream* stream) : TParamInfo(record)
{
    if (variant.isNull())
        variant = value;
    if (stream)
        write(*stream);
}

void TParamInfoWriter::write(QDataStream& stream) const
{
    stream << qint16{channel} << qint16{element} << qint16{parameter} << variant;
}

TParamInfoReader::TParamInfoReader(QDataStream* stream)
{
    if (stream)
        read(*stream);
}

void TParamInfoReader::read(QDataStream& stream)
{
    stream >> channel >> element >> parameter >> variant;
    value = static_cast<LONG>(variant.toUInt());
}
