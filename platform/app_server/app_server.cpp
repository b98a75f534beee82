#include "app_server/app_server.h"

#include <mutex>

#include <QApplication>

#include "app_server/marshall_event.h"

QObject* CAppServer::s_marshallDispatcher = nullptr;

namespace {

class MarshallDispatcher : public QObject {
protected:
    bool event(QEvent* event) override
    {
        if (event->type() != TMarshallEvent::eventType())
            return QObject::event(event);
        static_cast<TMarshallEvent*>(event)->run();
        return true;
    }
};

std::mutex s_mutex; // hosts can get and release the server on any thread
int s_users = 0;

} // namespace

CAppServer* CAppServer::Instance()
{
    static CAppServer server;
    Q_ASSERT(qApp);
    const std::lock_guard lock(s_mutex);
    if (s_users++ == 0) {
        s_marshallDispatcher = new MarshallDispatcher;
        s_marshallDispatcher->moveToThread(qApp->thread());
    }
    return &server;
}

void CAppServer::release()
{
    const std::lock_guard lock(s_mutex);
    if (--s_users > 0)
        return;
    // Deleted later, since the dispatcher may be calling this function.
    s_marshallDispatcher->deleteLater();
    s_marshallDispatcher = nullptr;
}

void CAppServer::PrepareForBusyAction()
{
    // Shows the user's last changes now, since the window may not paint for a while.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::UpdateRequest);
}
