#include "cma/client/message_model.h"

namespace CMA {

MessageModelInterface::MessageModelInterface(EvtSrv::EventPortManager* manager, const char* name, bool server)
{
    if (!server)
        m_model.reset(static_cast<MessageModel*>(ModelSrv::ModelRoot::getModelClientProxy(manager, name)));
    if (m_model)
        return;
    m_model.reset(new MessageModel(manager));
    if (server)
        m_model->startAsServer(name, true);
    else
        m_model->start(false);
}

MessageModelInterface::~MessageModelInterface()
{
    m_model->stop();
}

MessageReceiver::MessageReceiver(EvtSrv::EventPortManager* manager, const char* name)
    : MessageModelInterface(manager, name, false)
{
    getModel().messageId.addUpdater(&m_updater);
}

MessageReceiver::~MessageReceiver()
{
    getModel().messageId.removeUpdater(&m_updater);
}

} // namespace CMA
