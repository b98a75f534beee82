#pragma once

#include <deque>

#include "system_service/debug.h"
#include "system_service/model_tree/model_part.h"

namespace ModelSrv {

// A node whose children are all of one kind: parts, elements, effect blocks. A child's id is its index.
template <class Node> class KV_API ModelNodeArray : public ModelNode {
public:
    // The constructor of each node, the spare one too, gets the further arguments. These must outlive the array.
    template <class... Arguments>
    ModelNodeArray(ModelPart* parent, const char* name, unsigned count, Arguments&... arguments)
        : ModelNode(parent, name), m_spare(nullptr, nullptr, arguments...)
    {
        for (unsigned i = 0; i < count; ++i)
            m_nodes.emplace_back(this, nullptr, arguments...);
    }
    ~ModelNodeArray() override
    {
        while (!m_nodes.empty())
            m_nodes.pop_back();
    }

    unsigned size() const { return static_cast<unsigned>(m_nodes.size()); }
    auto begin() { return m_nodes.begin(); }
    auto end() { return m_nodes.end(); }

    // An id that doesn't exist gives a spare node without a parent or a root. Setting its values changes nothing in the
    // model.
    Node& operator[](unsigned id)
    {
        if (id < m_nodes.size())
            return m_nodes[id];
        UDebug::dumpDummy("ModelNodeArray::operator[] :: don't have a child part. / id [%u]\n", id);
        return m_spare;
    }

private:
    std::deque<Node> m_nodes; // A deque never moves its nodes.
    Node m_spare;
};

} // namespace ModelSrv
