#pragma once

#include <QList>
#include <QString>

#include "memapi/notifiers.h"

// How widgets read and write the value that a proxy stands for.

// Returns whether process() can go on. Call it there first. False: there is no value yet, or this is not the GUI
// thread. On another thread, it posts the call, so that process() is called again on the GUI thread.
KV_API bool prepareProcess(TMemProxy& proxy);

KV_API bool isBound(const TMemProxy& proxy);
KV_API int storedValue(const TMemProxy& proxy);
// alternative: the second default if there is one.
KV_API int defaultValue(const TMemProxy& proxy, bool alternative = false);
KV_API QString displayText(const TMemProxy& proxy, int value, int tableId);

// Neither storeValue() nor writeValue() writes while the proxy is silenced or bound to nothing. The memory may limit or
// refuse the value.
KV_API void storeValue(TMemProxy& proxy, int value); // Writes only a changed value.
KV_API void writeValue(TMemProxy& proxy, int value); // Writes an unchanged value, too.

// The value that process() is asked to show: the stored one, a default, or a pasted one if it fits.
KV_API int requestedValue(const TMemProxy& proxy, const Q_UINT8* data, int operation);

// Writes the value into the stream, as ProxyOperation::Copy asks for it.
KV_API void copyValue(TMemProxy& proxy, QDataStream* stream);

// Registers the proxy as watcher of its value.
KV_API void watchValue(TMemProxy& proxy);

// Makes one notifier for each of the addresses, which are joined by ";". Binding the owner binds the notifiers, too.
KV_API QList<CSimpleNotifier*> createNotifiers(QObject* owner, const QString& namedAddresses);

// The property undoNamedAddressList: further values that change together with a widget's own, and so belong to its
// undo steps.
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
