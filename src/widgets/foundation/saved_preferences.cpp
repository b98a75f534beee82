/*
 * Lets the preferences write themselves into the user's settings, which are flushed when the local
 * object goes.
 */
#include "widgets/foundation/saved_preferences.h"

#include <QSettings>

#include "include/preferences.h"

void savePreferences(IPrefsQuery& preferences)
{
    QSettings settings(QSettings::UserScope, "DREVAN", "CordaUnitKvEditor");
    preferences.writeSettings(settings);
}
