#include "model_service/registered_parameters.h"

#include <algorithm>

namespace {

// The first two characters of a named address, when they are no channel. Widgets are bound to the part and the
// element being edited by these.
namespace ChannelCode {
constexpr short Part = -2;
constexpr short Element = -3;
constexpr short ElementOfPart = -4;
} // namespace ChannelCode

constexpr int ContextLength = 2;

std::optional<short> channelOf(QStringView context)
{
    if (context == u"FE")
        return ChannelCode::Part;
    if (context == u"FD")
        return ChannelCode::Element;
    if (context == u"FC")
        return ChannelCode::ElementOfPart;
    bool isNumber = false;
    const int channel = context.toInt(&isNumber, 16);
    if (!isNumber || channel < 0 || channel > 0x0F)
        return {};
    return static_cast<short>(channel);
}

QString fullName(const QString& group, const QString& name)
{
    return group + '/' + name;
}

template <class Item> Item& grownTo(std::vector<Item>& items, int index)
{
    if (items.size() <= static_cast<std::size_t>(index))
        items.resize(index + 1);
    return items[index];
}

template <class Item> Item* itemAt(std::vector<Item>& items, int index)
{
    return index >= 0 && static_cast<std::size_t>(index) < items.size() ? &items[index] : nullptr;
}

} // namespace

void RegisteredParameters::addName(const QString& group, const QString& name, short element, short parameter)
{
    m_names.insert(fullName(group, name), {element, parameter});
}

void RegisteredParameters::addGroup(const QString& group, std::span<const NamedLeaf> leaves, short element)
{
    GroupNames names;
    names.reserve(static_cast<qsizetype>(leaves.size()));
    for (const NamedLeaf& leaf : leaves)
        names.insert(QLatin1String(leaf.name.data(), leaf.name.size()), leaf.parameter);
    m_groups.insert(group, {element, names});
}

void RegisteredParameters::addGroupLike(const QString& known, const QString& group, short element)
{
    m_groups.insert(group, {element, m_groups.value(known).names});
}

RegisteredParameters::Place& RegisteredParameters::placeOf(short element, short parameter, short channel)
{
    return grownTo(grownTo(grownTo(m_elements, element), channel), parameter);
}

void RegisteredParameters::addBlock(std::span<const NamedLeaf> leaves, short element, short channel,
                                    ModelSrv::ModelPart* block)
{
    // The list gets its length in one go: lists that grow value by value take twice the room.
    placeOf(element, std::ranges::max(leaves, {}, &NamedLeaf::parameter).parameter, channel);
    Channel& places = m_elements[element][channel];
    auto& addresses = m_addresses[block];
    grownTo(addresses, std::ranges::max(leaves, {}, &NamedLeaf::leaf).leaf);
    const auto blockNumber = static_cast<short>(m_blocks.size());
    m_blocks.push_back(block);
    for (const NamedLeaf& leaf : leaves) {
        places[leaf.parameter].block = blockNumber;
        places[leaf.parameter].number = leaf.leaf;
        addresses[leaf.leaf] = {element, channel, leaf.parameter};
    }
}

void RegisteredParameters::addInsideValue(short element, short parameter, short channel, const InsideValue& value)
{
    Place& place = placeOf(element, parameter, channel);
    place.block = -1;
    place.number = static_cast<int>(m_insideValues.size());
    m_insideValues.push_back(value);
}

RegisteredParameters::Place* RegisteredParameters::find(short element, short parameter, short channel)
{
    Element* channels = itemAt(m_elements, element);
    Channel* parameters = channels ? itemAt(*channels, channel) : nullptr;
    Place* place = parameters ? itemAt(*parameters, parameter) : nullptr;
    return place && place->exists() ? place : nullptr;
}

std::span<const IMemAPI::TSingleBaseAddress> RegisteredParameters::addressesOf(ModelSrv::ModelPart* block) const
{
    const auto found = m_addresses.constFind(block);
    if (found == m_addresses.constEnd())
        return {};
    return *found;
}

const IMemAPI::TSingleBaseAddress* RegisteredParameters::addressOf(const TMemLeaf& leaf) const
{
    const auto addresses = addressesOf(leaf.node);
    const auto index = static_cast<std::size_t>(std::max(leaf.index, 0));
    return index < addresses.size() && addresses[index].element >= 0 ? &addresses[index] : nullptr;
}

int RegisteredParameters::parameterSum(short element) const
{
    // The numbers begin at 1, but callers count from 0, so the unused 0 is included.
    std::size_t sum = 0;
    if (element >= 0 && element < elementSum())
        for (const Channel& parameters : m_elements[element])
            sum = std::max(sum, parameters.size());
    return static_cast<int>(sum);
}

short RegisteredParameters::channelSum(short element) const
{
    return element >= 0 && element < elementSum() ? static_cast<short>(m_elements[element].size()) : short{0};
}

short RegisteredParameters::channelSum(short element, short parameter)
{
    short sum = 0;
    while (find(element, parameter, sum))
        ++sum;
    return sum;
}

std::optional<RegisteredParameters::NamedParameter> RegisteredParameters::parameterNamed(QStringView name) const
{
    if (const auto single = m_names.constFind(name.toString()); single != m_names.constEnd())
        return *single;
    const auto slash = name.indexOf(u'/');
    const auto group = slash < 0 ? m_groups.constEnd() : m_groups.constFind(name.first(slash).toString());
    if (group == m_groups.constEnd())
        return {};
    const auto parameter = group->names.constFind(name.sliced(slash + 1).toString());
    if (parameter == group->names.constEnd())
        return {};
    return NamedParameter{group->element, *parameter};
}

std::optional<IMemAPI::TSingleAddress> RegisteredParameters::resolve(QStringView namedAddress)
{
    if (namedAddress.size() <= ContextLength)
        return {};
    const auto channel = channelOf(namedAddress.first(ContextLength));
    if (!channel)
        return {};
    const auto name = parameterNamed(namedAddress.sliced(ContextLength));
    if (!name || (*channel >= 0 && !find(name->element, name->parameter, *channel)))
        return {};
    return IMemAPI::TSingleAddress{
        {name->element, *channel, name->parameter}, 0, channelSum(name->element, name->parameter)};
}
