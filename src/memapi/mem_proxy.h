#pragma once

#include <atomic>

#include <QList>
#include <QString>

#include "include/memory_interface.h"

class QMouseEvent;

// What process() is asked to do.
namespace ProxyOperation {
enum : int {
    ValueChanged = 0, // read the value again and show it, without writing it back
    ResetToDefault = 1,
    Paste = 2, // take the value from the next parameter record of the stream
    Copy = 3,  // write the value to the stream as a parameter record
    ResetToAltDefault = 4,
};
}

// What the memory interface needs to know of an object that watches a value. The class that derives from it
// is a QObject too and declares the slot process(const Q_UINT8*,int,Q_UINT32).
class KV_API TMemProxyBasic {
public:
    TMemProxyBasic() = default;
    TMemProxyBasic(const TMemProxyBasic&) = delete;
    TMemProxyBasic& operator=(const TMemProxyBasic&) = delete;
    virtual ~TMemProxyBasic() = default;

    // Is called on any thread. If that isn't the GUI thread, pass the call on with MAPI_postObserverEvent().
    virtual void process(const Q_UINT8* data, int operation, Q_UINT32 extra) = 0;
    virtual bool autoUndoDisabled() { return false; }

    // The stream that process() gets as its data when it copies or pastes; null otherwise.
    static QDataStream* streamOf(const Q_UINT8* data);

    IMemAPI* memApi = nullptr;        // null until the interface attaches the proxy
    std::atomic<int> pendingPosts{0}; // calls of process() on their way to the GUI thread
    bool attached = false;            // set by the interface together with the address
};

// Binds an object, as a rule a widget, to one value of the device by the name of its address. The
// address itself (element, channel, parameter) is the base TSingleAddress, -1 while unknown.
class KV_API TMemProxy : public TMemProxyBasic, public IMemAPI::TSingleAddress {
public:
    ~TMemProxy() override;

    virtual TMemProxy* realMemoryProxy(QMouseEvent* event);
    virtual void connectMemAPI() = 0; // registers what the proxy watches
    virtual void disconnectMemAPI();
    virtual void copyParameters(QDataStream& stream, unsigned int extra);
    virtual void pasteParameters(const QDataStream& stream, unsigned int extra);
    virtual void reset2defaults(unsigned int extra);
    virtual void reset2AltDefaults(unsigned int extra);
    virtual bool getInformation(double& value, double& minimum, double& maximum, bool& valid);
    virtual bool setInformation(const double& value);
    virtual void applyConnection(int channel);
    virtual bool disableAutoHide() { return false; }
    virtual QString& namedAddress() { return m_namedAddress; }
    virtual void setNamedAddress(const QString& namedAddress);
    virtual bool isUndoEnable() const { return m_undoEnable; }
    virtual void setUndoEnable(bool enable) { m_undoEnable = enable; }
    virtual int numDefaultKind() const { return m_numDefaultKind; }
    virtual void setNumDefaultKind(int kind) { m_numDefaultKind = kind; }
    virtual bool disabledUI() const { return m_disabledUI; }
    virtual void setDisabledUI(bool disabled) { m_disabledUI = disabled; }
    virtual QList<IMemAPI::TSingleAddress*> getAddressList();

    void setMemAPIaddress(short newElement, short newParameter, short newChannel); // channel -1 keeps the old one
    bool memAPIReady() const { return element >= 0 && channel >= 0 && parameter >= 0; }
    void setWidgetShowState(QWidget* widget);
    void showInformation();
    void hideInformation();

    IMemAPI::TCompleteAddress parsedAddress; // what the named address stands for
    Q_UINT8 silentCounter = 0;               // while not 0, values received are not written back

private:
    QString m_namedAddress;
    bool m_disabledUI = false;
    bool m_undoEnable = true;
    int m_numDefaultKind = 1;
    bool m_informationShown = false;
};

// Silences a proxy while it shows a value that it has just read from the memory. Defaults and pasted
// values are not silenced, because they are to be written.
class TMemSilentHelper {
public:
    TMemSilentHelper(Q_UINT8& counter, int operation) : m_counter(counter), m_operation(operation)
    {
        if (m_operation == ProxyOperation::ValueChanged)
            ++m_counter;
    }
    ~TMemSilentHelper()
    {
        if (m_operation == ProxyOperation::ValueChanged)
            --m_counter;
    }
    TMemSilentHelper(const TMemSilentHelper&) = delete;
    TMemSilentHelper& operator=(const TMemSilentHelper&) = delete;

private:
    Q_UINT8& m_counter;
    int m_operation;
};
