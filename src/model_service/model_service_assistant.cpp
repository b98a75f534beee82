#include "model_service/model_service_assistant.h"

#include <algorithm>

#include <QSet>

#include "model_service/model_service_memory.h"
#include "system_service/model_tree/model_text.h"
#include "system_service/model_tree/parameter_set.h"

namespace {

constexpr unsigned NoContext = 255; // texts are the same wherever they stand

unsigned indexOf(const TMemLeaf& leaf)
{
    return std::max(leaf.index, 0);
}

// Asks the leaf's block as what it is: a set of parameters, or a value that stands alone. The default is the answer
// of every other block, such as a name.
template <class Question, class Alone>
auto ask(const TMemLeaf& leaf, Question question, Alone alone) -> decltype(alone(leaf))
{
    if (auto* bytes = dynamic_cast<ModelSrv::ModelParameters<unsigned char>*>(leaf.node))
        return question(*bytes, bytes->getSpecification(), indexOf(leaf));
    if (auto* words = dynamic_cast<ModelSrv::ModelParameters<unsigned short>*>(leaf.node))
        return question(*words, words->getSpecification(), indexOf(leaf));
    return alone(leaf);
}

const ModelSrv::ModelLeaf<unsigned char>* singleValue(const TMemLeaf& leaf)
{
    return dynamic_cast<const ModelSrv::ModelLeaf<unsigned char>*>(leaf.node);
}

// Calls the action with the leaf's block when that holds a text.
template <class Action> bool withText(const TMemLeaf& leaf, Action action)
{
    if (auto* name = dynamic_cast<ModelSrv::ModelLeafString<21>*>(leaf.node))
        return action(*name);
    if (auto* shortName = dynamic_cast<ModelSrv::ModelLeafString<9>*>(leaf.node))
        return action(*shortName);
    return false;
}

template <class T> class Updater : public ModelSrv::ModelUpdater<T> {
public:
    explicit Updater(ModelServiceMemory& memory) : m_memory(memory) {}

    bool attach(ModelSrv::ModelPart* block)
    {
        auto* leaves = dynamic_cast<ModelSrv::ModelUpdateManager<T>*>(block);
        if (leaves)
            leaves->addUpdater(this);
        return leaves;
    }
    void detach(ModelSrv::ModelPart* block)
    {
        if (auto* leaves = dynamic_cast<ModelSrv::ModelUpdateManager<T>*>(block))
            leaves->removeUpdater(this);
    }

    void update(ModelSrv::ModelPart* block, const char*, unsigned) override { m_memory.updateLeaf(block, 0); }
    void update(ModelSrv::ModelPart* block, T, unsigned index) override
    {
        m_memory.updateLeaf(block, static_cast<int>(index));
    }
    // Only this call tells of a new effect type.
    void initialize(ModelSrv::ModelPart* block) override { m_memory.refreshLeaf(block); }

private:
    ModelServiceMemory& m_memory;
};

} // namespace

struct ModelServiceAssistant::Updaters {
    explicit Updaters(ModelServiceMemory& memory) : bytes(memory), words(memory) {}

    Updater<unsigned char> bytes;
    Updater<unsigned short> words;
    QSet<ModelSrv::ModelPart*> watched;
};

ModelServiceAssistant::ModelServiceAssistant(ModelServiceMemory& memory)
    : m_memory(memory), m_updaters(std::make_unique<Updaters>(memory))
{
}

ModelServiceAssistant::~ModelServiceAssistant() = default;

void ModelServiceAssistant::addUpdater(ModelSrv::ModelPart* block)
{
    if (m_updaters->watched.contains(block))
        return;
    if (m_updaters->bytes.attach(block) || m_updaters->words.attach(block))
        m_updaters->watched.insert(block);
}

void ModelServiceAssistant::deleteUpdater(ModelSrv::ModelPart* block)
{
    if (!m_updaters->watched.remove(block))
        return;
    m_updaters->bytes.detach(block);
    m_updaters->words.detach(block);
}

void ModelServiceAssistant::deleteAllUpdaters()
{
    const auto watched = m_updaters->watched;
    for (ModelSrv::ModelPart* block : watched)
        deleteUpdater(block);
}

unsigned ModelServiceAssistant::getDefault(const TMemLeaf& leaf)
{
    return ask(
        leaf, [](auto& block, auto&, unsigned index) -> unsigned { return block.getDefault(index); },
        [this](const TMemLeaf& alone) { return getMinimum(alone); });
}

unsigned ModelServiceAssistant::getMinimum(const TMemLeaf& leaf)
{
    return ask(
        leaf, [](auto&, auto& specification, unsigned index) -> unsigned { return specification.getMin(index); },
        [](const TMemLeaf& alone) -> unsigned {
            const auto* value = singleValue(alone);
            return value ? value->getMin() : 0;
        });
}

unsigned ModelServiceAssistant::getMaximum(const TMemLeaf& leaf)
{
    return ask(
        leaf, [](auto&, auto& specification, unsigned index) -> unsigned { return specification.getMax(index); },
        [](const TMemLeaf& alone) -> unsigned {
            const auto* value = singleValue(alone);
            return value ? value->getMax() : 0;
        });
}

unsigned ModelServiceAssistant::getCurrent(const TMemLeaf& leaf)
{
    const unsigned index = indexOf(leaf);
    const void* value = leaf.node->getMemory(index);
    switch (value ? leaf.node->getMemorySize(index) : 0) {
    case sizeof(unsigned char):
        return *static_cast<const unsigned char*>(value);
    case sizeof(unsigned short):
        return *static_cast<const unsigned short*>(value);
    default:
        return 0;
    }
}

bool ModelServiceAssistant::setCurrent(const TMemLeaf& leaf, unsigned value, bool notify)
{
    const auto store = [&](auto number) {
        return leaf.node->setToServer(&number, indexOf(leaf), leaf.node->getRoot(), notify)
               == ModelSrv::ModelResult_Success;
    };
    switch (leaf.node->getMemorySize(indexOf(leaf))) {
    case sizeof(unsigned char):
        return store(static_cast<unsigned char>(value));
    case sizeof(unsigned short):
        return store(static_cast<unsigned short>(value));
    default:
        return false;
    }
}

unsigned ModelServiceAssistant::getIndexCount(const TMemLeaf& leaf)
{
    return ask(
        leaf, [](auto&, auto& specification, unsigned index) -> unsigned { return specification.getValueSum(index); },
        [this](const TMemLeaf& alone) { return getMaximum(alone) - getMinimum(alone) + 1; });
}

unsigned ModelServiceAssistant::getValueFromIndex(const TMemLeaf& leaf, unsigned position)
{
    return ask(
        leaf,
        [position](auto&, auto& specification, unsigned index) -> unsigned {
            return specification.valueFromIndex(index, position);
        },
        [&](const TMemLeaf& alone) { return getMinimum(alone) + position; });
}

unsigned ModelServiceAssistant::getIndexFromValue(const TMemLeaf& leaf, unsigned value)
{
    return ask(
        leaf,
        [value](auto&, auto& specification, unsigned index) -> unsigned {
            return specification.indexFromValue(index, value);
        },
        [&](const TMemLeaf& alone) { return value - getMinimum(alone); });
}

bool ModelServiceAssistant::getNameFromValue(const TMemLeaf& leaf, unsigned value, std::string& name)
{
    return getNameFromIndex(leaf, getIndexFromValue(leaf, value), name);
}

bool ModelServiceAssistant::getNameFromIndex(const TMemLeaf& leaf, unsigned position, std::string& name)
{
    return ask(
        leaf,
        [&](auto&, auto& specification, unsigned index) {
            if (!specification.hasDisplayTable(index) || position >= specification.getValueSum(index))
                return false;
            name = specification.getDisplayString(index, NoContext, ModelSrv::StringFormat_Void, position);
            return true;
        },
        [](const TMemLeaf&) { return false; });
}

bool ModelServiceAssistant::getParamName(const TMemLeaf& leaf, std::string& name, bool* flag)
{
    if (flag)
        *flag = true;
    return ask(
        leaf,
        [&](auto&, auto& specification, unsigned index) {
            name = specification.getName(index);
            if (flag)
                *flag = specification.isParamEnabled(index);
            return true;
        },
        [&](const TMemLeaf& alone) { return getParamNodeName(alone.node, name); });
}

bool ModelServiceAssistant::getParamPath(ModelSrv::ModelPart* block, std::string& path)
{
    // A value that stands alone has its block's name as its own.
    ModelSrv::ModelPart* node = block && block->getElementSum() == 1 ? block->getParentNode() : block;
    path.clear();
    for (std::string name; node; node = node->getParentNode()) {
        if (getParamNodeName(node, name) && !name.empty())
            path = path.empty() ? name : name + ' ' + path;
    }
    return !path.empty();
}

bool ModelServiceAssistant::isString(const TMemLeaf& leaf)
{
    return withText(leaf, [](auto&) { return true; });
}

bool ModelServiceAssistant::getString(const TMemLeaf& leaf, std::string& text)
{
    return withText(leaf, [&](auto& block) {
        text = block.getString();
        return true;
    });
}

bool ModelServiceAssistant::setString(const TMemLeaf& leaf, const std::string& text)
{
    return withText(leaf,
                    [&](auto& block) { return block.setString(text.c_str(), true) == ModelSrv::ModelResult_Success; });
}

bool ModelServiceAssistant::getParamNodeName(ModelSrv::ModelPart* node, std::string& name)
{
    name = node->getName() ? node->getName() : "";
    return node->getName();
}
