#pragma once

#include <QList>
#include <QString>

#include "memapi/notifiers.h"

// How widgets read and write the value that a proxy stands for.

// False while there is no value to work with, or when process() came on another thread: it is then called
// again on the GUI thread.
KV_API bool canProcess(TMemProxy& proxy);

KV_API bool isBound(const TMemProxy& proxy);
KV_API int storedValue(const TMemProxy& proxy);
KV_API int defaultValue(const TMemProxy& proxy, bool alternative = false); // the plain one when there is no other
KV_API QString displayText(const TMemProxy& proxy, int value, int tableId);

// Both do nothing while the proxy is silenced or bound to nothing. The memory may limit or refuse the value.
KV_API void storeValue(TMemProxy& proxy, int value); // unless it is stored already
KV_API void writeValue(TMemProxy& proxy, int value); // without asking

// The value that process() is asked to show: the stored one, a default, or a pasted one if it fits.
KV_API int requestedValue(const TMemProxy& proxy, const Q_UINT8* data, int operation);

// Answers ProxyOperation::Copy.
KV_API void copyValue(TMemProxy& proxy, QDataStream* stream);

// Registers the proxy as watcher of its value.
KV_API void watchValue(TMemProxy& proxy);

// One notifier for each of the named addresses, which are joined by ";". The owner's binding binds them too.
KV_API QList<CSimpleNotifier*> createNotifiers(QObject* owner, const QString& namedAddresses);

// Further values that change together with a widget's own and therefore belong to its undo steps: the
// property undoNamedAddressList.
class KV_API UndoAddresses {
public:
    explicit UndoAddresses(QObject* owner) : m_owner(owner) {}

    const QString& text() const { return m_text; }
    const QList<CSimpleNotifier*>& notifiers() const { return m_notifiers; }
    void setText(const QString& namedAddresses);
    void copyTo(QDataStream* stream) const;

private:
    QObject* m_owner;
    QString m_text;
    QList<CSimpleNotifier*> m_notifiers;
};
