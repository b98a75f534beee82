#pragma once

#include <QHash>
#include <QSet>

#include "com/api.h"
#include "console/name_map/value_address.h"
#include "memapi/model_service_interface.h"

inline size_t qHash(const TMemLeaf& leaf, size_t seed = 0) noexcept
{
    return qHashMulti(seed, leaf.node, leaf.index);
}

// Values that decide what others mean, or stand for others. The name map adds them when it is built.
class KV_API LinkedValues {
public:
    // Adds a value that chooses the type of an effect, and so what the other values of its block are.
    void addEffectType(ValueAddress address, short channel, const TMemLeaf& type);
    bool isEffectType(short element, short parameter, short channel) const;
    int effectTypeIn(ModelSrv::ModelPart* block) const { return m_typeByBlock.value(block, -1); } // -1: there is none

    // In voice mode, some values of the multi (ofMulti) stand for values of the voice or the system (own).
    using Pairs = QHash<TMemLeaf, TMemLeaf>;
    void addForVoiceMode(const TMemLeaf& ofMulti, const TMemLeaf& own);
    TMemLeaf ownOf(const TMemLeaf& ofMulti) const { return m_ownByMulti.value(ofMulti, ofMulti); }
    TMemLeaf shownFor(const TMemLeaf& own) const { return m_multiByOwn.value(own, own); }
    const Pairs& ownByMulti() const { return m_ownByMulti; }

private:
    QSet<unsigned int> m_typeAddresses; // by watcherKey
    QHash<ModelSrv::ModelPart*, int> m_typeByBlock;
    Pairs m_ownByMulti;
    Pairs m_multiByOwn;
};
