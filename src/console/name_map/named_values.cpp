#include "console/name_map/named_values.h"

#include "include/preferences.h"
#include "utilities/document.h"

int NamedValues::preference(int id)
{
    IPrefsQuery* preferences = MAPI_prefs(); // the host may take them away while messages arrive
    return preferences ? preferences->value(id).toInt() : 0;
}

int NamedValues::deviceNumber()
{
    return MAPI_prefs() ? preference(Preference::deviceNumber) : -1;
}

NS_Utilities::TDocuSaveLoad* NamedValues::document()
{
    return dynamic_cast<NS_Utilities::TDocuSaveLoad*>(MAPI_qself());
}

TMemLeaf NamedValues::leafFromAddress(short element, short parameter, short channel)
{
    const std::lock_guard lock(*mutex());
    const TMemLeaf leaf = ModelServiceMemory::leafFromAddress(element, parameter, channel);
    return isVoiceMode() ? m_linkedValues.ownOf(leaf) : leaf;
}

bool NamedValues::tryAcquireTransfer(TransferHolder holder)
{
    const std::lock_guard lock(*mutex());
    TransferHolder nobody = TransferHolder::Nobody;
    return m_transferHolder.compare_exchange_strong(nobody, holder);
}

bool NamedValues::endTransfer(TransferHolder holder)
{
    return m_transferHolder.compare_exchange_strong(holder, TransferHolder::Nobody);
}
