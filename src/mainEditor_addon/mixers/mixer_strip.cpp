/*
 * Builds what is the same in the strips of the multi, the parts and the audio inputs: the select
 * button, the field that opens a library, the menus, and the pictures that depend on width and
 * selection. The constructor looks controls up in a frame whose form must already be set up, and
 * does without a library or output field if the form has none. The button's checked state, the
 * wide flag and the output's value decide what is visible, and a change of one of them runs
 * showSelection(), showSends() or both again.
 */
#include "mainEditor_addon/mixers/mixer_strip.h"

#include <QRegularExpression>

#include "mainEditor_addon/foundation/view_host.h"
#include "mainEditor_addon/foundation/widget_filters.h"
#include "mainEditor_addon/mixers/mixer.h"
#include "mainEditor_addon/page_base/part_output.h"
#include "memapi/editor_interface.h"
#include "widgets/foundation/CExpress.h"
#include "widgets/foundation/parameter_value.h"
#include "widgets/value_fields/CLabelDisplay.h"
#include "widgets/value_fields/CVPopup.h"

namespace {

struct ButtonLook {
    const char* picture;
    const char* editLamp;
    const char* editFlag;
};

// Indexed by MixerStrip::Kind, so the order must stay Multi, Part, AudioInput. A null editFlag
// leaves the button without an edit lamp.
constexpr ButtonLook looks[] = {
    {":/img/mixer/cukv_nsw_mixr_select_s.png", ":/img/mixer/cukv_led_editflag_f_s.png", "00kEditFlag/kAll"},
    {":/img/mixer/cukv_nsw_mixr_select_s.png", ":/img/mixer/cukv_led_editflag_v_s.png", "FEkEditFlag/kVoice"},
    {":/img/mixer/cukv_nsw_mixr_select_l.png", nullptr, nullptr},
};

} // namespace

QString storedName(const TMemProxy& name)
{
    QString text;
    // The cast gives null for a memory of another kind, and then the name stays empty.
    if (auto* memory = dynamic_cast<ModelServiceIMemAPI*>(name.memApi))
        memory->MAPI_getStringParam(name.element, name.parameter, name.channel, text);
    return text.trimmed(); // the device fills names up with blanks
}

void showForWidth(QWidget& owner, const QString& name, bool wide, bool shown)
{
    // findChildren() follows the owner's list of children, and Qt changes that list when a child
    // is raised or lowered. These pictures must therefore keep the order in which the form made
    // them, and the owner needs two of them as direct children.
    const auto pictures = owner.findChildren<CExpress*>(QRegularExpression('^' + name), Qt::FindDirectChildrenOnly);
    pictures[0]->setVisible(shown && wide);
    pictures[1]->setVisible(shown && !wide);
}

MixerStrip::MixerStrip(Kind kind, const QString& label, QFrame& frame, Mixer& mixer,
                       const std::function<void()>& select)
    : QObject(&frame), m_window(mixer.mainWindow()), m_frame(frame),
      m_output(frame.findChild<CVPopup*>("popupOutputSelect"))
{
    const ButtonLook& look = looks[kind];
    // The place is worked out from the frame's position once, here, so the frame must be moved
    // before its strip is made. A frame at (2, 124) puts the button at (3, 130).
    m_button = new CMixerPartSelect(&mixer, &frame, label, look.picture, frame.pos() + QPoint(1, 6));
    connect(m_button, &CMixerPartSelect::pressed, this, select);
    connect(m_button, &CMixerPartSelect::clicked, this, select);
    connect(m_button, &CMixerPartSelect::toggled, this, &MixerStrip::showSelection);
    if (look.editFlag) {
        m_button->setEditFlagImage(look.editLamp);
        connect(createNotifiers(this, look.editFlag).first(), &CSimpleNotifier::valueChanged, m_button,
                &CMixerPartSelect::setEditFlag);
    }

    if (auto* field = frame.findChild<CLabelDisplay*>()) {
        connect(field, &CLabelDisplay::clicked, m_button, &CMixerPartSelect::click);
        connect(field, &CLabelDisplay::clicked, this,
                [this, kind] { m_window.openLibrary(kind == Multi ? LibraryKind::Multi : LibraryKind::Voice); });
        markLibrary(false);
    }
    if (m_output)
        connect(m_output, &QAbstractSlider::valueChanged, this, &MixerStrip::showSends);

    installEventFilterRecursive(*m_window.newMenu(ViewHost::MenuPlace::Strip, this, select), frame);
    m_button->installEventFilter(m_window.newMenu(ViewHost::MenuPlace::StripButton, this));
}

void MixerStrip::attach(ZebIMemAPI& memory, int part)
{
    m_memory = &memory;
    memory.assignPartContext(&m_frame, part);
}

void MixerStrip::stretch(bool wide)
{
    m_wide = wide;
    showSelection();
    // A control whose "shownWide" is true shows only in the wide mixer, one with false only in the
    // narrow one. Controls without the property are left as they are.
    for (QWidget* control : m_frame.findChildren<QWidget*>())
        if (const QVariant shownWide = control->property("shownWide"); shownWide.isValid())
            control->setVisible(shownWide.toBool() == wide);
    // Runs after the loop so that its answer is the last one for the send dials, which depend on
    // the output as well as on the width.
    showSends();
}

void MixerStrip::markLibrary(bool open)
{
    for (CExpress* mark : m_frame.findChildren<CExpress*>(QRegularExpression("^open")))
        mark->setVisible(open);
}

void MixerStrip::showSelection()
{
    showForWidth(m_frame, "select", m_wide, m_button->isChecked());
}

void MixerStrip::showSends()
{
    // The dials are looked up only in a form that has an output field, and such a form must have
    // both of them.
    if (!m_output)
        return;
    const bool shown = m_wide && PartOutput::hasSends(m_output->value());
    for (const char* name : {"dialChorusSend", "dialReverbSend"})
        m_frame.findChild<QWidget*>(name)->setVisible(shown);
}
