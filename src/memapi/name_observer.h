#pragma once

#include <atomic>

#include <QObject>

#include "memapi/mem_proxy.h"

// Binds a line edit to a name in the memory. Each value there holds four characters of the name, the first one in the
// most significant byte.
class KV_API TNameObserver : public QObject, public TMemProxy {
    Q_OBJECT

public:
    // The name always starts at the parameter of the named address: firstCharacter is ignored.
    TNameObserver(QObject* parent, const QString& namedAddress, int firstCharacter, int characterCount);

    // For an edit with the signals returnPressed(), acceptEdit() and abortEdit() and the slot
    // setText(QString). A long name has 16 characters, a short one 4.
    static TNameObserver* CreateAndConnect(QObject* edit, const QString& namedAddress, bool longName);

    void connectMemAPI() override;
    void disconnectMemAPI() override;
    void emitChanges();
    static void emitChanges_bridge(QObject* observer);

public slots:
    void process(const Q_UINT8* data, int operation, Q_UINT32 extra) override;
    void setLongName(const QString& name) { setName(false, name); }
    void setShortName(const QString& name) { setName(true, name); }
    void setShortNameFromParent();
    void setLongNameFromParent();
    void setName(bool shortName, const QString& name);
    QString getName() const { return m_name; }
    void reloadValues();

signals:
    void nameChange(bool shortName, const QString& name);
    void nameChange(const QString& name);

protected:
    void doReloadValues();

private:
    void writeName();
    void announce();
    void postAnnouncement();
    void setNameFromParent(bool shortName);

    int m_groupCount; // number of values; each has four characters of the name
    std::atomic<int> m_pendingEmits{0};
    QString m_name;
};
