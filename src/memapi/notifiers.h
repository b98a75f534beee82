#pragma once

#include <QObject>

#include "memapi/mem_proxy.h"

// Lets code that is no widget follow and set a value of the device.
class KV_API CSimpleNotifier : public QObject, public TMemProxy {
    Q_OBJECT
    Q_PROPERTY(QString namedAddress READ namedAddress WRITE setNamedAddress)
    Q_PROPERTY(bool undoEnable READ isUndoEnable WRITE setUndoEnable)
    Q_PROPERTY(int numDefaultKind READ numDefaultKind WRITE setNumDefaultKind)
    Q_PROPERTY(bool alwaysUpdate READ alwaysUpdate WRITE setAlwaysUpdate)

public:
    explicit CSimpleNotifier(QObject* parent = nullptr, const char* objectName = nullptr);

    // Calls the receiver's slot when the value changes. Null receiver: the notifier's parent has the slot. Null
    // "existing": makes a notifier, as a child of the receiver. A channel of 0 or more binds the notifier at once.
    static CSimpleNotifier* Create(IMemAPI& memApi, QObject* receiver, const QString& namedAddress, int channel,
                                   const char* slot, CSimpleNotifier* existing = nullptr, void* refCon = nullptr);
    static CSimpleNotifier* Create(IMemAPI& memApi, QObject* receiver, const IMemAPI::TSingleAddress* address,
                                   int channel, const char* slot, CSimpleNotifier* existing = nullptr,
                                   void* refCon = nullptr);

    virtual int getValue();
    virtual void triggerValueChanged();
    virtual int clipWithinRange(int value) { return value; }

    void connectMemAPI() override;

    void setRefCon(void* refCon) { m_refCon = refCon; }
    void* refCon() const { return m_refCon; }
    bool alwaysUpdate() const { return m_alwaysUpdate; }
    bool visibilityChanged(); // Updates whether the value is visible and enabled. True if that has changed.

public slots:
    void process(const Q_UINT8* data, int operation, Q_UINT32 extra) override;
    void setNamedAddress(const QString& namedAddress) override { TMemProxy::setNamedAddress(namedAddress); }
    void setUndoEnable(bool enable) override { TMemProxy::setUndoEnable(enable); }
    void setNumDefaultKind(int kind) override { TMemProxy::setNumDefaultKind(kind); }
    void setAlwaysUpdate(bool always) { m_alwaysUpdate = always; } // Signals also values that stay the same.
    virtual void setValue(int value);

signals:
    void valueChanged(int value);
    void valueChangedObj(int value, CSimpleNotifier* notifier);

protected:
    virtual bool inActiveMode() { return true; } // False: holds a value of its own, and leaves the memory alone.

private:
    bool connectReceiver(QObject* receiver, const char* slot, void* refCon);

    bool m_enabled = false;
    bool m_visible = false;
    int m_value = static_cast<int>(0xDEADBEEF);
    void* m_refCon = nullptr;
    bool m_alwaysUpdate = false;
};

// Follows one value over several channels, from its own channel onwards.
class KV_API CSimpleNotifierRange : public CSimpleNotifier {
    Q_OBJECT

public:
    explicit CSimpleNotifierRange(QObject* parent = nullptr, const char* objectName = nullptr, int channelCount = 1);

    void connectMemAPI() override;
    void disconnectMemAPI() override;

public slots:
    void setChannelCount(int count);

private:
    int m_channelCount;
};

// A value with limits. Out of active mode it leaves the memory alone and holds its value by itself.
class KV_API CValueRangeProxy : public CSimpleNotifier {
    Q_OBJECT

public:
    explicit CValueRangeProxy(QObject* parent = nullptr, const char* objectName = nullptr);

    void connectMemAPI() override;
    int clipWithinRange(int value) override;

public slots:
    void enableActiveMode() { m_activeMode = true; }
    void disableActiveMode() { m_activeMode = false; }
    void incValue();
    void decValue();
    void setRange(int minimum, int end); // end is one past the largest value

protected:
    bool inActiveMode() override { return m_activeMode; }

private:
    int m_minimum = 0;
    int m_maximum = 0;
    bool m_activeMode = true;
    bool m_rangeSet = false;
};
