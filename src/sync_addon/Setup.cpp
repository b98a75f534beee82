#include "sync_addon/Setup.h"

#include "console/name_map/editor_state.h"
#include "include/preferences.h"
#include "memapi/editor_interface.h"
#include "sync_addon/SetupUpper.h"
#include "widgets/foundation/saved_preferences.h"

#include "ui_setup.h"

namespace {

constexpr QPoint upperPlace(225, 81);

} // namespace

Setup::Setup(IClientServices* services) : ModalWindow(services), m_form(std::make_unique<Ui::setup>())
{
    m_form->setupUi(this);
    connect(m_form->btnClose, &QAbstractButton::clicked, this, &QWidget::close);
    connect(m_form->btnCancel, &QAbstractButton::clicked, this, &QWidget::close);
    connect(m_form->btnOK, &QAbstractButton::clicked, this, &Setup::accept);
    setStart(*m_form->frameEnter, [this] { enter(); });
}

Setup::~Setup() = default;

void Setup::attach()
{
    m_upper = new SetupUpper(this, *memory());
    m_upper->move(upperPlace);
    m_upper->show();
    if (IPrefsQuery* preferences = memory()->MAPI_prefs())
        loadPreferences(*preferences);
    m_upper->loadPreferences();
}

void Setup::loadPreferences(IPrefsQuery& preferences)
{
    const auto value = [&](int id) { return preferences.value(id).toInt(); };
    m_form->btnKnobGuid->setChecked(value(Preference::knobGuide) != 0);
    m_form->lstKnobMouseControl->setValue(value(Preference::knobMode));
    m_form->lstSliderMouseControl->setValue(value(Preference::sliderMode));
    m_form->lstIncDecAction->setValue(value(Preference::wheelMode));
    (value(Preference::usesFixedVelocity) ? m_form->btnVelocityFix : m_form->btnVelocityFree)->setChecked(true);
    m_form->txtVelocity->setValue(value(Preference::fixedVelocity));
    m_form->lstStartupMode->setValue(value(Preference::startupMode) != VoiceMode);
}

void Setup::savePreferences(IPrefsQuery& preferences) const
{
    preferences.setValue(Preference::knobGuide, m_form->btnKnobGuid->isChecked());
    preferences.setValue(Preference::knobMode, m_form->lstKnobMouseControl->value());
    preferences.setValue(Preference::sliderMode, m_form->lstSliderMouseControl->value());
    preferences.setValue(Preference::wheelMode, m_form->lstIncDecAction->value());
    preferences.setValue(Preference::usesFixedVelocity, m_form->btnVelocityFix->isChecked());
    preferences.setValue(Preference::fixedVelocity, m_form->txtVelocity->value());
    preferences.setValue(Preference::startupMode, m_form->lstStartupMode->value() != 0 ? MultiMode : VoiceMode);
}

void Setup::accept()
{
    IPrefsQuery* preferences = memory() ? memory()->MAPI_prefs() : nullptr;
    if (preferences)
        savePreferences(*preferences);
    if (m_upper)
        m_upper->savePreferences();
    if (preferences)
        ::savePreferences(*preferences);
    close();
}

// While a velocity is typed in, the keys belong to its field.

void Setup::enter()
{
    if (m_form->txtVelocity->isEditing())
        m_form->txtVelocity->acceptEditing();
    else
        m_form->btnOK->click();
}
