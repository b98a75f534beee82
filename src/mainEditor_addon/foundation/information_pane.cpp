#include "mainEditor_addon/foundation/information_pane.h"

#include <algorithm>

#include "console/name_map/controller_values.h"
#include "mainEditor_addon/foundation/selection.h"
#include "mainEditor_addon/foundation/window_values.h"
#include "memapi/editor_interface.h"
#include "memapi/notifiers.h"
#include "widgets/value_fields/CLabelDisplay.h"

namespace {

constexpr int undoMessageTime = 3000;

// The knobs and switches that a controller set can have as its source, with their numbers there.
struct Source {
    ValueAddress value;
    int number;
};
constexpr Source assignableControls[] = {
    {"kMultiCommonParam8/kAssignableKnob1Value", 7},
    {"kMultiCommonParam8/kAssignableKnob2Value", 8},
    {"kAssignableSwitchParam8/kSw1", 10},
    {"kAssignableSwitchParam8/kSw2", 11},
};

IMemAPI::TSingleBaseAddress ofPart(ValueAddress value, int part)
{
    return {value.element, static_cast<short>(part), value.parameter};
}

} // namespace

InformationPane::InformationPane(const Selection& selection) : m_selection(selection)
{
    m_undoMessageTime.setSingleShot(true);
    connect(&m_undoMessageTime, &QTimer::timeout, this, &InformationPane::update);
}

InformationPane::~InformationPane() = default;

void InformationPane::setDisplay(CLabelDisplay& display)
{
    m_display = &display;
    update();
}

void InformationPane::setControlText(TMemProxy* control, const QString& text)
{
    m_controlTexts[control] = text;
    if (control == m_control)
        update();
}

void InformationPane::removeControlText(TMemProxy* control)
{
    if (m_controlTexts.remove(control) && control == m_control)
        clear();
}

void InformationPane::setIdleText(const QString& text)
{
    m_idleText = text;
    update();
}

void InformationPane::showControl(TMemProxy* control)
{
    m_message.clear();
    m_control = control;
    m_controlObject = dynamic_cast<QObject*>(control);
    followControl();
}

void InformationPane::showMessage(const QString& message)
{
    clear();
    m_message = message;
    update();
}

void InformationPane::showUndoneStep(bool undo, const QList<IMemAPI::TSingleBaseAddress>& addresses)
{
    if (!m_display)
        return;
    m_display->setText((undo ? "Undo\n" : "Redo\n") + describe(addresses));
    m_undoMessageTime.start(undoMessageTime);
}

void InformationPane::clear()
{
    showControl(nullptr);
}

void InformationPane::clearIfInside(const QWidget& page)
{
    const auto* widget = qobject_cast<QWidget*>(m_controlObject);
    if (widget && (widget == &page || page.isAncestorOf(widget)))
        clear();
}

void InformationPane::update()
{
    if (m_display && !m_undoMessageTime.isActive())
        m_display->setText(text());
}

void InformationPane::followControl()
{
    m_addresses.clear();
    m_watchers = std::make_unique<QObject>();
    if (m_controlObject && m_memory) {
        for (const IMemAPI::TSingleAddress* address : m_control->getAddressList())
            m_addresses.append(*address);
        for (const auto& address : std::as_const(m_addresses))
            watch(address);
    }
    if (controllerSource() >= 0) {
        for (const ValueAddress source : controllerSetSources)
            watch(ofPart(source, m_selection.partInMode()));
        for (const ValueAddress destination : controllerSetDestinations)
            watch(ofPart(destination, m_selection.partInMode()));
    }
    update();
}

void InformationPane::watch(const IMemAPI::TSingleBaseAddress& address)
{
    auto* notifier = new CSimpleNotifier(m_watchers.get());
    notifier->setAlwaysUpdate(true); // a name has no number that changes
    notifier->setMemAPIaddress(address.element, address.parameter, address.channel);
    m_memory->MAPI_assignServer(notifier, address.channel);
    connect(notifier, &CSimpleNotifier::valueChanged, this, &InformationPane::update);
}

QString InformationPane::text() const
{
    if (!m_message.isEmpty())
        return m_message;
    if (!m_controlObject)
        return m_idleText;
    if (const auto text = m_controlTexts.constFind(m_control); text != m_controlTexts.cend())
        return *text;
    const QString description = describe(m_addresses);
    return description.isEmpty() ? m_idleText : description + controllerTargets();
}

QString InformationPane::describe(const QList<IMemAPI::TSingleBaseAddress>& addresses) const
{
    QString text;
    QString lastPath;
    for (const auto& address : addresses) {
        QString path;
        QString name;
        bool hasName = false;
        m_memory->MAPI_getParamPath(address.element, address.parameter, address.channel, path);
        m_memory->MAPI_getParamName(address.element, address.parameter, address.channel, name, hasName);
        if (path.isEmpty() && name.isEmpty())
            continue; // a number alone tells nothing
        if (path != lastPath)
            text += path + '\n';
        lastPath = path;
        if (!name.isEmpty())
            text += name + '\n';
        text += "  " + displayText(address) + '\n';
    }
    return text;
}

QString InformationPane::displayText(const IMemAPI::TSingleBaseAddress& address) const
{
    const auto [element, channel, parameter] = address;
    const int value = m_memory->MAPI_getIndParam(element, parameter, channel, false, nullptr);
    QString text;
    m_memory->MAPI_getDisplayStringForValue(channel, 0, &text, nullptr, value, 0, element, parameter);
    return text;
}

// The number that the control has as the source of a controller set; -1 when it can't be one.
int InformationPane::controllerSource() const
{
    if (m_addresses.isEmpty())
        return -1;
    const ValueAddress shown(m_addresses.first().element, m_addresses.first().parameter);
    const auto source = std::ranges::find(assignableControls, shown, &Source::value);
    return source != std::end(assignableControls) ? source->number : -1;
}

QString InformationPane::controllerTargets() const
{
    const int source = controllerSource();
    if (source < 0)
        return {};
    const int part = m_selection.partInMode();
    QStringList targets;
    for (std::size_t set = 0; set < std::size(controllerSetSources); ++set) {
        const ValueAddress destination = controllerSetDestinations[set];
        if (valueAt(*m_memory, controllerSetSources[set], part) != source || valueAt(*m_memory, destination, part) < 1)
            continue;
        const QString target = displayText(ofPart(destination, part));
        if (!target.isEmpty())
            targets.append(target);
    }
    if (targets.isEmpty())
        return {};
    QString text = QStringLiteral("Target");
    for (int i = 0; i < targets.size(); ++i)
        text += (i % 2 == 0 ? "\n  " : "  ") + targets[i];
    return text + '\n';
}
