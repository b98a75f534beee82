#include "console/name_map/linked_values.h"

void LinkedValues::addEffectType(ValueAddress address, short channel, const TMemLeaf& type)
{
    m_typeAddresses.insert(watcherKey(address.element, address.parameter, channel));
    m_typeByBlock.insert(type.node, type.index);
}

bool LinkedValues::isEffectType(short element, short parameter, short channel) const
{
    return m_typeAddresses.contains(watcherKey(element, parameter, channel));
}

// If the multi's value chooses the type of an effect, the value that it stands for does so, too.
void LinkedValues::addForVoiceMode(const TMemLeaf& ofMulti, const TMemLeaf& own)
{
    m_ownByMulti.insert(ofMulti, own);
    m_multiByOwn.insert(own, ofMulti);
    if (effectTypeIn(ofMulti.node) == ofMulti.index)
        m_typeByBlock.insert(own.node, own.index);
}
