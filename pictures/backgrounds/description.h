#pragma once

#include <QJsonObject>
#include <QStringList>

// The description beside a form, which says what its pictures contain: titles, sections and captions by object name. A
// form may have several pictures, for instance one for each mode. What is said for one picture replaces what is said
// for all.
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
    // Whether the chosen picture has an entry of its own for this key. Otherwise, text() and the others return the one
    // for all pictures.
    bool isOwn(const QString& key) const { return m_own.contains(key); }

    // Returns the left and right end of a named column.
    std::pair<double, double> column(const QString& name) const;

private:
    QJsonObject m_all, m_own, m_chosen;
};
