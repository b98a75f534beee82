#include "console/name_map/named_values.h"

#include "include/preferences.h"

int NamedValues::preference(int id)
{
    IPrefsQuery* preferences = MAPI_prefs(); // the host may take them away while messages arrive
    return preferences ? preferences->value(id).toInt() : 0;
}

int NamedValues::deviceNumber()
{
    return MAPI_prefs() ? preference(Preference::deviceNumber) : -1;
}
