#include "memapi/name_observer.h"

#include <algorithm>

#include <QCoreApplication>
#include <QLineEdit>

#include "app_server/app_server.h"
#include "app_server/marshall_event.h"
#include "include/memory_lock.h"
#include "memapi/observer.h"
#include "utilities/threads.h"

namespace {

constexpr int CharactersPerValue = 4;
constexpr int LongNameLength = 16;
constexpr int ShortNameLength = 4;

QString unpackCharacters(Q_UINT32 value)
{
    QString text;
    for (int shift = 24; shift >= 0; shift -= 8) {
        const auto character = static_cast<Q_UINT8>(value >> shift);
        if (character == 0)
            break;
        text += QLatin1Char(static_cast<char>(character));
    }
    return text;
}

// The characters from this position on; blanks follow the end of the text.
Q_UINT32 packCharacters(const QString& text, int position)
{
    Q_UINT32 value = 0;
    for (int i = position; i < position + CharactersPerValue; ++i) {
        const Q_UINT32 character = i < text.size() ? text[i].unicode() : ' ';
        value = value << 8 | (character > 0xFF ? 0 : character);
    }
    return value;
}

} // namespace

TNameObserver::TNameObserver(QObject* parent, const QString& namedAddress, int, int characterCount)
    : QObject(parent), m_groupCount(characterCount / CharactersPerValue)
{
    setNamedAddress(namedAddress);
}

TNameObserver* TNameObserver::CreateAndConnect(QObject* edit, const QString& namedAddress, bool longName)
{
    if (!edit)
        return nullptr;
    auto* observer = new TNameObserver(edit, namedAddress, 0, longName ? LongNameLength : ShortNameLength);
    const char* accept = longName ? SLOT(setLongNameFromParent()) : SLOT(setShortNameFromParent());
    connect(edit, SIGNAL(returnPressed()), observer, accept);
    connect(edit, SIGNAL(acceptEdit()), observer, accept);
    connect(edit, SIGNAL(abortEdit()), observer, SLOT(reloadValues()));
    connect(observer, SIGNAL(nameChange(QString)), edit, SLOT(setText(QString)));
    return observer;
}

void TNameObserver::connectMemAPI()
{
    if (!NS_Utilities::mainThreadRunning() || !memApi || !memAPIReady() || !attached)
        return;
    for (int group = 0; group < m_groupCount; ++group)
        memApi->MAPI_registerObserver(this, watcherKey(element, parameter + group, channel), nullptr);
    doReloadValues();
    postAnnouncement();
}

void TNameObserver::disconnectMemAPI()
{
    if (attached && memAPIReady() && memApi)
        for (int group = 0; group < m_groupCount; ++group)
            memApi->MAPI_unregisterObserver(this, watcherKey(element, parameter + group, channel));
    attached = false;
}

void TNameObserver::process(const Q_UINT8*, int operation, Q_UINT32)
{
    if (operation == ProxyOperation::ValueChanged && memAPIReady() && memApi)
        postAnnouncement();
}

void TNameObserver::reloadValues()
{
    process(nullptr, ProxyOperation::ValueChanged, 0);
}

void TNameObserver::doReloadValues()
{
    if (!NS_Utilities::mainThreadRunning() || !memApi || !memAPIReady())
        return;
    QString name;
    for (int group = 0; group < m_groupCount; ++group)
        name += unpackCharacters(static_cast<Q_UINT32>(
            memApi->MAPI_getIndParam(element, static_cast<short>(parameter + group), channel, false, nullptr)));
    m_name = name;
}

// The values of a name change one after another; one announcement covers them all.
void TNameObserver::postAnnouncement()
{
    if (m_pendingEmits++ == 0)
        QCoreApplication::postEvent(CAppServer::s_marshallDispatcher, new TMarshallEvent(this, emitChanges_bridge));
}

void TNameObserver::emitChanges_bridge(QObject* observer)
{
    static_cast<TNameObserver*>(observer)->emitChanges();
}

void TNameObserver::emitChanges()
{
    if (m_pendingEmits.exchange(0) <= 0)
        return;
    doReloadValues();
    announce();
}

void TNameObserver::announce()
{
    emit nameChange(m_groupCount <= 1, m_name);
    emit nameChange(m_name);
}

void TNameObserver::setName(bool shortName, const QString& name)
{
    if ((shortName && m_groupCount != 1) || name == m_name)
        return;
    m_name = name;
    if (memApi && memAPIReady())
        writeName();
    announce();
}

void TNameObserver::writeName()
{
    const MemoryLock lock(memApi);
    memApi->MAPI_suspendNotifications(true);
    const int groups = std::min(m_groupCount, LongNameLength / CharactersPerValue);
    for (int group = 0; group < groups; ++group)
        memApi->MAPI_setIndParam(element, static_cast<short>(parameter + group), channel,
                                 static_cast<int>(packCharacters(m_name, group * CharactersPerValue)),
                                 memApi->MAPI_dirtyAllFlags(nullptr), IMemAPI::DefaultPostAction);
    memApi->MAPI_suspendNotifications(false);

    MemAPITask* task = memApi->MAPI_memApiTaskObject(nullptr);
    if (task && memApi->MAPI_blocked() != S_OK)
        task->alertProxy(element, parameter, channel);
}

void TNameObserver::setShortNameFromParent()
{
    setNameFromParent(true);
}

void TNameObserver::setLongNameFromParent()
{
    setNameFromParent(false);
}

void TNameObserver::setNameFromParent(bool shortName)
{
    if (auto* edit = qobject_cast<QLineEdit*>(parent())) {
        setName(shortName, edit->text());
        edit->clearFocus();
    }
}
