#pragma once

#include <optional>
#include <span>
#include <vector>

#include <QHash>
#include <QString>

#include "memapi/model_service_interface.h"
#include "model_service/named_leaf.h"

// What is registered with a memory interface: which address a name stands for, where the value of an address is kept,
// and which address a leaf of the device model has. There are some 170,000 values, so each is found by its index.
class RegisteredParameters {
public:
    // A value that the interface holds itself.
    struct InsideValue {
        int value;
        int minimum;
        int maximum;
        int defaultValue;
    };

    // There are as many places as values, so a place is kept small.
    struct Place {
        int number = -1;  // in its block, or among the inside values
        short block = -1; // among all blocks; none for an inside value
        bool indexUsed : 1 = false;
        bool forceUpdate : 1 = false;
        bool changed : 1 = false; // while watchers are not told

        bool exists() const { return number >= 0; }
    };

    void addName(const QString& group, const QString& name, short element, short parameter);
    void addGroup(const QString& group, std::span<const NamedLeaf> leaves, short element);
    void addGroupLike(const QString& known, const QString& group, short element); // with the same names
    void addBlock(std::span<const NamedLeaf> leaves, short element, short channel, ModelSrv::ModelPart* block);
    void addInsideValue(short element, short parameter, short channel, const InsideValue& value);

    // Makes room for the address when there is none.
    Place& placeOf(short element, short parameter, short channel);

    // Null for an address that is not registered.
    Place* find(short element, short parameter, short channel);
    ModelSrv::ModelPart* blockOf(const Place& place) const { return place.block < 0 ? nullptr : m_blocks[place.block]; }
    InsideValue& insideValue(const Place& place) { return m_insideValues[place.number]; }
    const IMemAPI::TSingleBaseAddress* addressOf(const TMemLeaf& leaf) const;
    std::span<const IMemAPI::TSingleBaseAddress> addressesOf(ModelSrv::ModelPart* block) const;

    short elementSum() const { return static_cast<short>(m_elements.size()); }
    int parameterSum(short element) const;
    short channelSum(short element) const;

    // The address of a name. The two signs in front of it say which part or element is meant.
    std::optional<IMemAPI::TSingleAddress> resolve(QStringView namedAddress);

private:
    using Channel = std::vector<Place>;
    using Element = std::vector<Channel>;

    struct NamedParameter {
        short element;
        short parameter;
    };

    using GroupNames = QHash<QString, short>; // with their parameter numbers

    struct Group {
        short element;
        GroupNames names; // groups with the same names share them
    };

    short channelSum(short element, short parameter);
    std::optional<NamedParameter> parameterNamed(QStringView name) const;

    std::vector<Element> m_elements;
    std::vector<ModelSrv::ModelPart*> m_blocks;
    std::vector<InsideValue> m_insideValues;
    QHash<QString, Group> m_groups;
    QHash<QString, NamedParameter> m_names; // by "group/name"; names that were added one by one
    QHash<ModelSrv::ModelPart*, std::vector<IMemAPI::TSingleBaseAddress>> m_addresses; // by leaf
};
