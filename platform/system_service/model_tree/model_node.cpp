#include <algorithm>

#include "system_service/model_tree/model_part.h"

namespace ModelSrv {

ModelNode::ModelNode(ModelPart* parent, const char* name) : ModelPart(parent, name) {}

ModelNode::~ModelNode()
{
    for (ModelPart* child : m_children)
        child->m_parent = nullptr;
}

template <typename Action> _ModelResult ModelNode::onAllChildren(Action action)
{
    auto result = ModelResult_NotHandled;
    for (ModelPart* child : m_children)
        result = joinResults(result, action(*child));
    return result;
}

_ModelResult ModelNode::init()
{
    return onAllChildren([](ModelPart& child) { return child.init(); });
}

_ModelResult ModelNode::fin()
{
    return onAllChildren([](ModelPart& child) { return child.fin(); });
}

_ModelResult ModelNode::getChildIds(std::vector<unsigned>& ids) const
{
    ids.clear();
    for (const ModelPart* child : m_children)
        ids.push_back(child->getId());
    return ModelResult_Success;
}

_ModelResult ModelNode::getChildNames(std::vector<std::string>& names) const
{
    names.clear();
    for (const ModelPart* child : m_children)
        names.emplace_back(child->getName() ? child->getName() : "");
    return ModelResult_Success;
}

unsigned ModelNode::getMemorySize(unsigned) const
{
    unsigned size = 0;
    for (const ModelPart* child : m_children)
        size += child->getImageSize(ModelPartIndex_All);
    return size;
}

ModelPart* ModelNode::getChildPart(unsigned id) const
{
    return id < m_children.size() ? m_children[id] : nullptr;
}

_ModelResult ModelNode::add(ModelPart* child)
{
    child->m_id = static_cast<unsigned>(m_children.size());
    m_children.push_back(child);
    return ModelResult_Success;
}

_ModelResult ModelNode::remove(ModelPart* child)
{
    const auto found = std::ranges::find(m_children, child);
    if (found == m_children.end())
        return ModelResult_NotHandled;
    for (auto later = m_children.erase(found); later != m_children.end(); ++later)
        --(*later)->m_id;
    return ModelResult_Success;
}

_ModelResult ModelNode::serialize(std::ostream& stream, unsigned)
{
    return onAllChildren([&](ModelPart& child) { return child.serialize(stream, ModelPartIndex_All); });
}

_ModelResult ModelNode::serialize(EvtSrv::MemoryHolder& holder, unsigned)
{
    return onAllChildren([&](ModelPart& child) { return child.serialize(holder, ModelPartIndex_All); });
}

unsigned ModelNode::serialize(unsigned char* memory, unsigned)
{
    for (ModelPart* child : m_children) {
        child->serialize(memory, ModelPartIndex_All);
        memory += child->getImageSize(ModelPartIndex_All);
    }
    return getMemorySize(ModelPartIndex_All);
}

_ModelResult ModelNode::deserialize(std::istream& stream, unsigned, ModelRoot* root, bool notify)
{
    return onAllChildren([&](ModelPart& child) { return child.deserialize(stream, ModelPartIndex_All, root, notify); });
}

_ModelResult ModelNode::deserialize(EvtSrv::MemoryHolder& holder, unsigned, ModelRoot* root, bool notify)
{
    return onAllChildren([&](ModelPart& child) { return child.deserialize(holder, ModelPartIndex_All, root, notify); });
}

unsigned ModelNode::deserialize(const unsigned char* memory, unsigned, ModelRoot* root, bool notify)
{
    for (ModelPart* child : m_children) {
        child->deserialize(memory, ModelPartIndex_All, root, notify);
        memory += child->getImageSize(ModelPartIndex_All);
    }
    return getMemorySize(ModelPartIndex_All);
}

} // namespace ModelSrv
