#pragma once

#include <QJsonObject>
#include <QStringList>

// What stands beside a form about its pictures: titles, sections and captions by object name. One form
// may have several pictures, for instance one per mode; what is said for a picture replaces what is
// said for all of them.
class Description {
public:
    explicit Description(const QString& file);

    QStringList pictures() const;
    void choosePicture(const QString& name);

    QString text(const QString& key) const { return m_chosen[key].toString(); }
    double number(const QString& key) const { return m_chosen[key].toDouble(); }
    QJsonObject table(const QString& key) const { return m_chosen[key].toObject(); }
    QJsonArray list(const QString& key) const;
    bool lists(const QString& key, const QString& name) const;
    // Whether this was said for the chosen picture alone.
    bool isOwn(const QString& key) const { return m_own.contains(key); }

    // Left and right end of a named column.
    std::pair<double, double> column(const QString& name) const;

private:
    QJsonObject m_all, m_own, m_chosen;
};
