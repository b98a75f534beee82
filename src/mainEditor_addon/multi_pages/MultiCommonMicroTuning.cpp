/*
 * Edits one micro tuning at a time, chosen by number in a list. A new number points the fields in
 * frameNumberAssign at that tuning, and the button resets the chosen one after its values were
 * saved for undo. setMemAPI() ends by calling setMicroTuningNumber() itself, so that the fields
 * fit the list before anyone moves it.
 */
#include "mainEditor_addon/multi_pages/MultiCommonMicroTuning.h"

#include "mainEditor_addon/page_base/undo_step.h"
#include "memapi/editor_interface.h"
#include "utilities/edit/line_edit.h"

#include "ui_MultiCommonMicroTuning.h"

namespace {

constexpr int keysOfOctave = 12;

} // namespace

MultiCommonMicroTuning::MultiCommonMicroTuning(ViewHost* window)
    : CEditor(window), m_ui(std::make_unique<Ui::MultiCommonMicroTuning>())
{
    keepWhenReplaced = false;
    m_ui->setupUi(this);
}

MultiCommonMicroTuning::~MultiCommonMicroTuning() = default;

void MultiCommonMicroTuning::setMemAPI(IMemAPI* memory)
{
    CEditor::setMemAPI(memory);
    connect(m_ui->btnMicrotuningInit, &QAbstractButton::clicked, this, &MultiCommonMicroTuning::initializeMicroTuning);
    connect(m_ui->listMicroTuningNumber, &QAbstractSlider::valueChanged, this,
            &MultiCommonMicroTuning::setMicroTuningNumber);
    setMicroTuningNumber(m_ui->listMicroTuningNumber->value());
}

void MultiCommonMicroTuning::setMicroTuningNumber(int number)
{
    const CEditorUpdateLock lock(*this);
    NS_Utilities::acceptTypedText(); // the text belongs to the tuning that was shown so far
    // Tunings count from 0 in the code, so number 0 reads "No.1".
    setInfoText(*m_ui->btnMicrotuningInit, QStringLiteral("Initialize Micro Tuning No.%1").arg(number + 1));
    memAPI->assignElementContext(m_ui->frameNumberAssign, number);
}

void MultiCommonMicroTuning::initializeMicroTuning()
{
    const int number = m_ui->listMicroTuningNumber->value();
    QList<PartValue> before;
    // Twelve addresses in a row, from next(0), which is kKeyC, to next(11).
    for (int key = 0; key < keysOfOctave; ++key)
        before.append({ValueAddress("kSystemMicroTuningParam8/kKeyC").ofElement(number).next(key)});
    before.append({ValueAddress("kSystemMicroTuning/kName").ofElement(number)});
    // Has to come before the reset, which replaces the values that undo brings back.
    pushUndoStep(*memAPI, before);
    memAPI->resetMicroTuning(number);
}
