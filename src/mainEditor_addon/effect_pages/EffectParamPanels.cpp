/*
 * Sets up the parameter panels for the insertion, chorus, reverb and master effects. Each gives
 * the base class the beginning of its parameter addresses and its table of front panels, and adds
 * its own pictures. The insertion panel also moves between parts and blocks and binds itself anew
 * each time.
 */
#include "mainEditor_addon/effect_pages/EffectParamPanels.h"

#include "memapi/editor_interface.h"
#include "utilities/picture.h"

#include "ui_EffectParamSuperClass.h"

EffectParamPartInsertion::EffectParamPartInsertion(QWidget* parent)
    : EffectParamSuperClass(parent, "FCkVoiceInsertionBlockParam16", {1, insertionEditors})
{
}

void EffectParamPartInsertion::setPartInsertionBlock(int part, int block)
{
    // Both members start at -1, so the first real part and block get past this test.
    if (part == m_part && block == m_insertionBlock)
        return;
    // Both must be stored before bindTo: a changed type makes it refresh the front panel, and
    // bindAddOnEditor then reads them.
    m_part = part;
    m_insertionBlock = block;
    m_ui->effectTitleLabel->setBackgroundPixmap(
        picture(block == 0 ? ":/img/editor/cukv_bar_efc_ins_a.png" : ":/img/editor/cukv_bar_efc_ins_b.png"));
    bindTo(part, block);
}

void EffectParamPartInsertion::bindAddOnEditor(QWidget& editor)
{
    // The base class binds a front panel without a part; an insertion effect needs its part, and
    // its block in the place of the element.
    m_memory->assignPartElementContext(&editor, m_part, m_insertionBlock);
}

EffectParamSystem::EffectParamSystem(QWidget* parent, const QString& block, const EffectEditors& editors,
                                     const char* titleBar)
    : EffectParamSuperClass(parent, block, editors)
{
    m_ui->effectTitleLabel->setBackgroundPixmap(picture(titleBar));
    // The panel has the look for multi mode until the page calls setVoiceStyle.
    setVoiceStyle(false);
}

void EffectParamSystem::setVoiceStyle(bool voiceMode)
{
    if (voiceMode)
        showPictures(":/img/editor/cukv_bak_efc_detail_par_com.png", ":/img/editor/cukv_bak_efc_detail_par_knob.png");
    else
        showPictures(":/img/editor/cukv_bak_efc_detail_mul_com.png", ":/img/editor/cukv_bak_efc_detail_mul_knob.png");
}

EffectParamChorus::EffectParamChorus(QWidget* parent)
    : EffectParamSystem(parent, "00kMultiChorusParam16", {2, chorusEditors}, ":/img/editor/cukv_bar_efc_cho.png")
{
}

EffectParamReverb::EffectParamReverb(QWidget* parent)
    : EffectParamSystem(parent, "00kMultiReverbParam16", {1, reverbEditors}, ":/img/editor/cukv_bar_efc_rev.png")
{
}

// The panel of the master effect has no background: the page behind it shows through.
EffectParamMaster::EffectParamMaster(QWidget* parent)
    : EffectParamSuperClass(parent, "00kMultiMasterEffectParam16", {3, masterEditors})
{
    setBackgroundPixmap({});
    m_ui->effectParamBackground->setBackgroundPixmap({});
    m_ui->effectAddOnBackground->setBackgroundPixmap(picture(":/img/editor/cukv_bak_efc_detail_mul_anx.png"));
}
