/*
 * Gives a page its memory interface, compare cover, update lock, edit lamps and info texts.
 * attach() stores the interface, watches the mode and calls updateMode() once for the mode at the
 * start; until then voiceMode() is false. Everything that needs the window is skipped or replaced
 * by a default when there is none.
 */
#include "mainEditor_addon/page_base/CEditor.h"

#include "mainEditor_addon/foundation/view_host.h"
#include "mainEditor_addon/foundation/window_values.h"
#include "memapi/editor_interface.h"
#include "memapi/notifiers.h"
#include "utilities/picture.h"
#include "widgets/foundation/CExpress.h"

namespace {

struct LampPlace {
    const char* picture;
    int x;
};
// Indexed by EditLamp. The lamps run from right to left, 11 apart, so with a width of 9 they leave
// gaps of 2.
constexpr LampPlace lampPlaces[] = {
    {":/img/editor/cukv_led_editflag_f_l.png", 498},
    {":/img/editor/cukv_led_editflag_g_l.png", 487},
    {":/img/editor/cukv_led_editflag_m_l.png", 476},
    {":/img/editor/cukv_led_editflag_v_l.png", 465},
};
constexpr int lampTop = 2;
constexpr QSize lampSize(9, 9);

} // namespace

CEditor::CEditor(ViewHost* window) : mainWindow(window), m_cover(this)
{
    m_cover.hide();
}

CEditor::~CEditor()
{
    // The texts were given to the window by control pointer, so they have to go before those
    // pointers become stale.
    if (mainWindow)
        for (TMemProxy* control : m_described)
            mainWindow->removeInfoText(control);
}

void CEditor::setMemAPI(IMemAPI* memory)
{
    if (auto* editor = dynamic_cast<ZebIMemAPI*>(memory))
        editor->assignEditContext(this, -1, -1, -1);
    attach(memory);
}

void CEditor::attach(IMemAPI* memory)
{
    memAPI = dynamic_cast<ZebIMemAPI*>(memory);
    m_modeNotifier = CSimpleNotifier::Create(*memory, this, QStringLiteral("00kEditorState/kMode"), 0,
                                             SLOT(updateMode()), m_modeNotifier);
    updateMode();
}

// Asks the memory interface, since a page may have no window.
bool CEditor::voiceMode() const
{
    return memAPI && valueAt(*memAPI, "kEditorState/kMode") == VoiceMode;
}

void CEditor::cover(bool on)
{
    // The veil is made anew on each call, so calling this while covered fits it to the present
    // size and raises it above newer controls.
    m_cover.hide();
    if (on) {
        QPixmap veil(size());
        veil.fill(mainWindow ? mainWindow->compareColor() : QColor(Qt::transparent));
        m_cover.setPixmap(veil);
        m_cover.setGeometry(rect());
        m_cover.raise();
        m_cover.show();
    }
    installEventFilterInRect(keyBlock, *this, on);
}

void CEditor::lockUpdates()
{
    if (m_lockCount++ == 0)
        suspendUpdate();
}

void CEditor::unlockUpdates()
{
    // With two locks, the first unlock only counts down from 2 to 1. The last one restarts
    // painting, and so does one that comes after showEvent() has set the count to 0.
    if (m_lockCount > 1) {
        --m_lockCount;
        return;
    }
    m_lockCount = 0;
    restartUpdate();
    repaint();
}

void CEditor::showEvent(QShowEvent* event)
{
    m_lockCount = 0;
    restartUpdate();
    CaptionedFrame::showEvent(event);
}

void CEditor::showEditLamp(EditLamp lamp, bool on)
{
    const auto index = static_cast<std::size_t>(lamp);
    CExpress*& light = m_editLamps[index];
    if (!light) {
        // A lamp is made when first lit; before that there is nothing to switch off.
        if (!on)
            return;
        light = new CExpress(this);
        light->setGeometry(QRect(QPoint(lampPlaces[index].x, lampTop), lampSize));
        light->setBackgroundPicture(lampPlaces[index].picture);
    }
    light->setVisible(on);
}

void CEditor::openLibrary(LibraryKind kind, int index)
{
    if (mainWindow)
        mainWindow->openLibrary(kind, index);
}

void CEditor::setInfoText(TMemProxy& control, const QString& text)
{
    if (!mainWindow)
        return;
    mainWindow->setInfoText(&control, text);
    if (!m_described.contains(&control))
        m_described.append(&control);
}
