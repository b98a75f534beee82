/*
 * Keeps the look of the part's tree in step with its state. updatePictures() gives the chosen
 * section its "_on" pictures and opens the pages of the checked filter or amplitude group,
 * updateSwitchCover() lays a veil over the element switches during a compare, and flashCopyFrame()
 * marks the tab or entry that copying is about. They read the buttons, section(), m_showsDrumVoice
 * and m_compare as they are, so these must be up to date before the call.
 */
#include "mainEditor_addon/navigation/TreePart.h"

#include <QPainter>

#include "mainEditor_addon/foundation/view_host.h"
#include "mainEditor_addon/page_base/copy_frame.h"
#include "utilities/film_strip.h"

#include "ui_TreePart.h"

// What the part's tree looks like, depending on what is chosen.

namespace {

// Each of these arrays follows the order of the direct radio buttons in its frame, as
// setPictures() pairs them by index.
constexpr const char* commonPictures[] = {
    ":/img/center/cukv_txt_inf_general_off.png",
    ":/img/center/cukv_txt_inf_arp_off.png",
    nullptr, // its name depends on the mode
    ":/img/center/cukv_txt_inf_lfo_off.png",
    ":/img/center/cukv_txt_inf_effect_off.png",
};
constexpr const char* elementTabPictures[] = {
    ":/img/center/cukv_nsw_inf_tab_off_1.png", ":/img/center/cukv_nsw_inf_tab_off_2.png",
    ":/img/center/cukv_nsw_inf_tab_off_3.png", ":/img/center/cukv_nsw_inf_tab_off_4.png",
    ":/img/center/cukv_nsw_inf_tab_off_5.png", ":/img/center/cukv_nsw_inf_tab_off_6.png",
    ":/img/center/cukv_nsw_inf_tab_off_7.png", ":/img/center/cukv_nsw_inf_tab_off_8.png",
};
constexpr const char* elementPictures[] = {
    ":/img/center/cukv_txt_inf_osc_pitch_off.png",
    ":/img/center/cukv_txt_inf_filter_off.png",
    ":/img/center/cukv_txt_inf_amp_off.png",
    ":/img/center/cukv_txt_inf_lfo_eq_off.png",
};
constexpr const char* filterPictures[] = {
    ":/img/center/cukv_txt_inf_type_feg_off.png",
    ":/img/center/cukv_txt_inf_scale_off.png",
};
constexpr const char* amplitudePictures[] = {
    ":/img/center/cukv_txt_inf_levpanaeg_off.png",
    ":/img/center/cukv_txt_inf_scale_off.png",
};

} // namespace

void TreePart::voiceMode(bool on)
{
    PageTree::voiceMode(on);
    // Two labels share one entry, and the mode decides which of them shows.
    m_ui->labelVoiceCommon->setVisible(on);
    m_ui->labelPartCommonControlSet->setVisible(on);
    m_ui->labelPartCommonRcvControlSet->setVisible(!on);
}

void TreePart::updatePictures()
{
    const bool common = section() == PartCommon;
    setPictures(*m_ui->treePartCommonSelect, commonPictures, common);
    const auto showName = [&](CExpress& label, const char* name) {
        // Both labels get their picture, visible or not, so voiceMode() only has to switch
        // visibility. The strip holds two frames, and the second is for the checked button.
        const FilmStrip states(entryPicture(name, common), 1, 2);
        label.setBackgroundPixmap(states.frame(0, m_ui->selectPartCommonControlSet->isChecked()));
    };
    showName(*m_ui->labelPartCommonControlSet, ":/img/center/cukv_txt_inf_ctrlset_off.png");
    showName(*m_ui->labelPartCommonRcvControlSet, ":/img/center/cukv_txt_inf_rcv_ctrlset_off.png");

    const bool elements = section() == Elements;
    setPictures(*m_ui->selectElement1_8, elementTabPictures, elements);
    setPictures(*m_ui->treeElementSelect, elementPictures, elements);
    const auto showPages = [&](const CRadioButton& group, QWidget& pages, CBgFrame& drumPage, auto names) {
        const bool open = group.isChecked();
        setPictures(pages, names, elements);
        pages.setVisible(open && !m_showsDrumVoice);
        // For a drum voice a group shows this one page instead of several, so it takes the first
        // name and the frame for a checked entry.
        drumPage.setBackgroundPixmap(FilmStrip(entryPicture(names[0], elements), 1, 2).frame(0, 1));
        drumPage.setVisible(open && m_showsDrumVoice);
    };
    showPages(*m_ui->selectElementFilter, *m_ui->treeElementFilterSelect, *m_ui->treeDrumKeyFilterSelect,
              std::span(filterPictures));
    showPages(*m_ui->selectElementAmplitude, *m_ui->treeElementAmplitudeSelect, *m_ui->treeDrumKeyAmplitudeSelect,
              std::span(amplitudePictures));
}

void TreePart::compareMode(bool on)
{
    // Tested before the base call, which changes m_compare. updateSwitchCover() then needs the new
    // value, so it has to come after that call.
    if (on == m_compare)
        return;
    PageTree::compareMode(on);
    updateSwitchCover();
    installEventFilterInRect(m_keyBlock, *m_ui->elementSwitchNormal, on);
}

void TreePart::updateSwitchCover()
{
    m_switchCover.setVisible(m_compare);
    if (!m_compare)
        return;
    const CPluralButtons& switches = *m_ui->elementSwitchNormal;
    const QSize size = FilmStrip(switches.buttonImage(), 1, switches.subImages()).frameSize();
    // For a drum voice only the first switch is covered.
    const int count = m_showsDrumVoice ? 1 : switches.buttonCount();
    QPixmap veil(switches.size());
    veil.fill(Qt::transparent);
    QPainter painter(&veil);
    // Only the switches are tinted; the gaps stay clear. With frames 14 high and an interval of 3,
    // the switch with i = 2 starts 2 * (14 + 3) = 34 below the first.
    for (int i = 0; i < count; ++i) {
        const QPoint place = switches.startButtonPoint() + QPoint(0, i * (size.height() + switches.buttonInterval()));
        painter.fillRect(QRect(place, size), m_window.compareColor());
    }
    m_switchCover.setPixmap(veil);
    m_switchCover.setGeometry(switches.geometry());
    m_switchCover.raise();
}

void TreePart::flashCopyFrame()
{
    const QWidget* copied = tabOf(section());
    QRect frame = copied->rect();
    // A tab is framed whole, an entry with a fixed frame of 124 by 16. That frame starts at the
    // left edge for a page inside a group, and 8 to the right of it otherwise.
    if (m_copyFocus == CopyFocus::PartCommonEntry || m_copyFocus == CopyFocus::ElementEntry) {
        const QWidget* pages = m_copyFocus == CopyFocus::ElementEntry ? pagesOfGroup() : nullptr;
        copied = pages ? checkedButton(*pages) : entryOf(section());
        frame = {pages ? 0 : 8, 0, 124, 16};
    }
    flashFrame(*this, {copied->mapTo(this, frame.topLeft()), frame.size()});
}
