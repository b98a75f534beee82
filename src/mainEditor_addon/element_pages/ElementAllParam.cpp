#include "mainEditor_addon/element_pages/ElementAllParam.h"

#include "mainEditor_addon/page_base/watched_value.h"
#include "mainEditor_addon/page_base/wave_texts.h"

#include "ui_ElementAllParam.h"

namespace {

// The names in the form stand for the selected element. This gives a row the names of its own element.
void bindToElement(const QObject& row, int element)
{
    const QString ofElement = QStringLiteral("FE%1").arg(element, 2, 10, QLatin1Char('0'));
    for (QObject* object : row.findChildren<QObject*>()) {
        auto* value = dynamic_cast<TMemProxy*>(object);
        if (value && value->namedAddress().startsWith("FC"))
            value->setNamedAddress(ofElement + value->namedAddress().sliced(2));
    }
}

} // namespace

ElementAllParam::ElementAllParam(QWidget* page, int element)
    : QFrame(page), m_ui(std::make_unique<Ui::ElementAllParam>()),
      m_waveBank(watchValueOf(this, "FCkVoiceElementParam8/kWaveSelect", &ElementAllParam::waveChanged)),
      m_waveNumber(watchValueOf(this, "FCkVoiceElementParam16/kWaveNumber", &ElementAllParam::waveChanged))
{
    m_ui->setupUi(this);
    m_ui->openWaveLibraryElement->hide();
    bindToElement(*this, element);
}

ElementAllParam::~ElementAllParam() = default;

CLabelDisplay& ElementAllParam::waveField() const
{
    return *m_ui->labelWaveLibrary;
}

WaveTexts ElementAllParam::showWave(ZebIMemAPI& memory)
{
    WaveTexts wave(memory, m_waveBank->getValue(), m_waveNumber->getValue());
    m_ui->labelWaveName->setText(wave.name);
    return wave;
}

void ElementAllParam::showPan(bool on)
{
    m_ui->dialPan->setVisible(on);
    m_ui->textPan->setVisible(on);
}

void ElementAllParam::showWaveLibraryMark(bool on)
{
    m_ui->openWaveLibraryElement->setVisible(on);
}
