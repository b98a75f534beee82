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

std::mutex s_mutex; // hosts come and go on any thread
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
    // The last release may itself be a call that the dispatcher is carrying out.
    s_marshallDispatcher->deleteLater();
    s_marshallDispatcher = nullptr;
}

void CAppServer::PrepareForBusyAction()
{
    // What the user did before is shown before the window stops painting for a while.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::UpdateRequest);
}
