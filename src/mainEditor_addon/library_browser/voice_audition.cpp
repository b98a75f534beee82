#include <QAbstractButton>

#include "console/name_map/editor_state.h"
#include "include/preferences.h"
#include "mainEditor_addon/foundation/window_values.h"
#include "mainEditor_addon/library_browser/LibraryVoice.h"
#include "memapi/editor_interface.h"
#include "widgets/foundation/saved_preferences.h"

#include "ui_LibrarySuperClass.h"

// The device plays each voice that is chosen, as long as the library is open.

void LibraryVoice::autoAudition(bool on)
{
    setAudition(on);
    IPrefsQuery* preferences = m_memory->MAPI_prefs();
    if (!preferences || (preferences->value(Preference::automaticAudition).toInt() != 0) == on)
        return;
    preferences->setValue(Preference::automaticAudition, int(on));
    savePreferences(*preferences);
}

void LibraryVoice::setAudition(bool on)
{
    if (m_memory)
        setValueAt(*m_memory, "kAuditionParam8/kSwitch", on);
}

void LibraryVoice::updateOnlineState(int state)
{
    LibraryProgram::updateOnlineState(state);
    if (state == Online && isVisible() && m_form->buttonAudition->isChecked())
        setAudition(true); // the audition has ended with the last connection
}

void LibraryVoice::showEvent(QShowEvent* event)
{
    LibraryProgram::showEvent(event);
    if (m_form->buttonAudition->isChecked())
        setAudition(true);
}

void LibraryVoice::closeEvent(QCloseEvent* event)
{
    LibraryProgram::closeEvent(event);
    m_form->buttonFavorite->setChecked(false);
    if (m_form->buttonAudition->isChecked())
        setAudition(false);
}
