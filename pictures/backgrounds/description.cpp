#include "backgrounds/description.h"

#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>

Description::Description(const QString& file)
{
    QFile f(file);
    if (!f.open(QFile::ReadOnly))
        qFatal("cannot read %s", qPrintable(file));
    QJsonParseError error;
    m_all = QJsonDocument::fromJson(f.readAll(), &error).object();
    if (error.error)
        qFatal("%s: %s at character %d", qPrintable(file), qPrintable(error.errorString()), error.offset);
    m_chosen = m_all;
}

QStringList Description::pictures() const
{
    return m_all["pictures"].toObject().keys();
}

void Description::choosePicture(const QString& name)
{
    m_chosen = m_all;
    m_own = m_all["pictures"][name].toObject();
    for (auto i = m_own.constBegin(); i != m_own.constEnd(); ++i)
        m_chosen[i.key()] = i.value();
}

QJsonArray Description::list(const QString& key) const
{
    return m_chosen[key].toArray();
}

bool Description::lists(const QString& key, const QString& name) const
{
    return list(key).contains(name);
}

std::pair<double, double> Description::column(const QString& name) const
{
    const QJsonArray ends = table("columns")[name].toArray();
    if (ends.size() != 2 && name != "all")
        qFatal("no column \"%s\"", qPrintable(name));
    return {ends[0].toDouble(), ends[1].toDouble()};
}
