#include "mainEditor_addon/page_base/wave_texts.h"

#include "memapi/editor_interface.h"

WaveTexts::WaveTexts(ZebIMemAPI& memory, int bankNumber, int waveNumber) : number(QString::number(waveNumber))
{
    QString entry; // a code for the category, a colon, and the name; without a code, it is the first category
    memory.waveBankName(bankNumber, &bank);
    memory.waveName(bankNumber, waveNumber, &entry);
    const uint code = entry.contains(':') ? entry.section(':', 0, 0).toUInt() : 0;
    memory.waveCategoryName(static_cast<int>(code >> 4), &category);
    name = entry.section(':', -1);
}

QString WaveTexts::information(const QString& owner) const
{
    return QStringLiteral("%1\n  %2\n  %3 : %4\n  %5\n").arg(owner, category, bank, number, name);
}
