#include "mainEditor_addon/keyboard_panel/setup_buttons.h"

#include <QPainter>

#include "console/name_map/editor_state.h"
#include "mainEditor_addon/foundation/information_pane.h"
#include "mainEditor_addon/page_base/watched_value.h"
#include "memapi/editor_interface.h"
#include "utilities/film_strip.h"
#include "utilities/picture.h"
#include "utilities/text.h"
#include "widgets/buttons/COnOffButton.h"
#include "widgets/foundation/parameter_value.h"

#include "ui_Keyboard.h"

namespace {

constexpr const char* numberedPictures[] = {
    ":/img/lower/cukv_nsw_quickset_1.png",
    ":/img/lower/cukv_nsw_quickset_2.png",
    ":/img/lower/cukv_nsw_quickset_3.png",
};
const QStringList audioSetupTexts[] = {
    {"nBUS Monitor", "Stand Alone"},
    {"nBUS Monitor", "With PC"},
    {"nBUS Monitor", "With PC (Direct Monitor)", "*Turn DAW Rec Monitor Off"},
};
const QString newLine = QStringLiteral("\n  "); // of an information text

// The button's picture has two columns, the right one with a lit lamp, and two rows, the lower one pressed.
QPixmap pictureWithName(const QString& name, QWidget& panel)
{
    constexpr int lampWidth = 7;
    QPixmap buttons = picture(":/img/lower/cukv_nsw_quickset_plain.png");
    const QSize button = FilmStrip(buttons, 2, 2).frameSize();
    QFont font = panel.font();
    font.setPointSize(5); // like the words on the other buttons
    const QString text =
        NS_Utilities::trimText(&panel, font, name, button.width() - lampWidth, QStringLiteral("…"), Qt::AlignRight);
    QPainter painter(&buttons);
    painter.setFont(font);
    for (int row = 0; row < 2; ++row) {
        painter.setPen(row == 0 ? QColor(51, 51, 51) : QColor(Qt::white));
        for (int column = 0; column < 2; ++column) {
            const QRect place(QPoint(column * button.width(), row * button.height()), button);
            painter.drawText(place.adjusted(lampWidth, 1, 0, 0), Qt::AlignCenter, text);
        }
    }
    return buttons;
}

} // namespace

SetupButtons::SetupButtons(const Ui::Keyboard& form, InformationPane* information)
    : m_information(information), m_online(watchValueOf(this, "00kEditorState/kOnline", &SetupButtons::onlineChanged)),
      m_quick{{form.btnQuickSetup1, form.btnQuickSetup2, form.btnQuickSetup3},
              watchValueOf(this, "00kEditorState/kSelectQuickSetup", &SetupButtons::showSelection)},
      m_audio{{form.btnAudioSetup1, form.btnAudioSetup2, form.btnAudioSetup3},
              watchValueOf(this, "00kEditorState/kSelectAudioSetup", &SetupButtons::showSelection)}
{
    for (int number = 0; number < Count; ++number) {
        m_quickSetups[number] = watchQuickSetup(number);
        connect(m_quick.buttons[number], &QAbstractButton::clicked, this, [this, number] {
            if (m_memory)
                m_memory->sendQuickSetup(number);
        });
        connect(m_audio.buttons[number], &QAbstractButton::clicked, this, [this, number] {
            if (m_memory)
                m_memory->sendAudioSetup(number);
        });
        if (m_information)
            m_information->setControlText(m_audio.buttons[number], audioSetupTexts[number].join(newLine));
    }
}

SetupButtons::QuickSetup SetupButtons::watchQuickSetup(int number)
{
    auto* values = new QObject(this);
    const auto watch = [&](const char* name) {
        CSimpleNotifier* notifier = valueOf(values, name);
        connect(notifier, &CSimpleNotifier::valueChanged, this, [this, number] { showQuickSetup(number); });
        return notifier;
    };
    const QuickSetup setup{
        values,
        watch("FDkSystemQuickSetup/kName"),
        {watch("FDkSystemQuickSetupParam8/kLocalSwitch"), watch("FDkSystemQuickSetupParam8/kMidiSync"),
         watch("FDkSystemQuickSetupParam8/kMidiClockOut"), watch("FDkSystemQuickSetupParam8/kArpMidiOutSwitch")}};
    setup.name->setAlwaysUpdate(true); // a name has no value that changes
    return setup;
}

void SetupButtons::setMemAPI(ZebIMemAPI& memory)
{
    m_memory = &memory;
    for (int number = 0; number < Count; ++number)
        memory.assignElementContext(m_quickSetups[number].values, number);
    // The online state comes last, because it has all others read.
    for (CSimpleNotifier* notifier : {m_quick.selected, m_audio.selected, m_online})
        memory.assignPartContext(notifier, 0);
}

void SetupButtons::onlineChanged(int state)
{
    m_isOnline = state == Online;
    showSelection();
    for (int number = 0; number < Count; ++number)
        showQuickSetup(number);
}

void SetupButtons::showSelection()
{
    for (const Row& row : {m_quick, m_audio})
        for (int number = 0; number < Count; ++number)
            row.buttons[number]->setCurrentImage(m_isOnline && row.selected->getValue() == number + 1);
}

void SetupButtons::showQuickSetup(int number)
{
    const QuickSetup& setup = m_quickSetups[number];
    COnOffButton& button = *m_quick.buttons[number];
    QString name;
    if (m_isOnline)
        m_memory->MAPI_getStringParam(setup.name->element, setup.name->parameter, setup.name->channel, name);
    name = name.trimmed();
    button.setCombinedImage(name.isEmpty() ? picture(numberedPictures[number])
                                           : pictureWithName(name, *button.parentWidget()));
    if (!m_information)
        return;

    QStringList lines{"Quick Setup", name.isEmpty() ? QString::number(number + 1) : name};
    if (m_isOnline) {
        for (CSimpleNotifier* setting : setup.settings) {
            QString title;
            bool hasTitle = false;
            m_memory->MAPI_getParamName(setting->element, setting->parameter, setting->channel, title, hasTitle);
            lines.append(title + " : " + displayText(*setting, setting->getValue(), 0));
        }
    }
    m_information->setControlText(&button,
                                  lines.join(newLine) + (m_isOnline ? "\nRefer to \"Hardware Utility\" menu." : ""));
}
