#pragma once

#include "cma/models/owned_model.h"
#include "system_service/model_tree/model_leaves.h"

// The smallest model: one number that every client can watch by the model's name.
namespace CMA {

namespace BDA {
// What the bulk dump assistant is doing.
inline constexpr const char* ModelName = "Model_BDAMessage";
} // namespace BDA

namespace SMP {
// What the sampler is doing.
inline constexpr const char* ModelName = "Model_SMPMessage";
} // namespace SMP

struct KV_API MessageModel : ModelSrv::ModelRoot {
    using ModelRoot::ModelRoot;

    ModelSrv::ModelLeaf<unsigned short> messageId{this, "MessageID"};
};

class KV_API MessageModelInterface {
public:
    // The server publishes the model under its name. A client finds it there, or gets a model of its own.
    MessageModelInterface(EvtSrv::EventPortManager* manager, const char* name, bool server);
    MessageModelInterface(const MessageModelInterface&) = delete;
    MessageModelInterface& operator=(const MessageModelInterface&) = delete;
    virtual ~MessageModelInterface();

    // Notifies all receivers, even if the number is the same again.
    void setId(unsigned short id) { m_model->messageId.setValue(id, true); }

protected:
    MessageModel& getModel() { return *m_model; }

private:
    OwnedModel<MessageModel> m_model;
};

// Is notified of every number that is set during its life.
class KV_API MessageReceiver : public MessageModelInterface {
public:
    MessageReceiver(EvtSrv::EventPortManager* manager, const char* name);
    ~MessageReceiver() override;

protected:
    virtual void updateMessageId(unsigned short id) = 0;

private:
    struct MessageIdUpdater : ModelSrv::ModelUpdater<unsigned short> {
        explicit MessageIdUpdater(MessageReceiver& owner) : receiver(owner) {}
        void update(ModelSrv::ModelPart*, unsigned short id, unsigned) override { receiver.updateMessageId(id); }

        MessageReceiver& receiver;
    };

    MessageIdUpdater m_updater{*this};
};

} // namespace CMA
