#pragma once

#include "mainEditor_addon/mixers/mixer_strip.h"

class CSimpleNotifier;

// The strip of a part. It tells which voice the part has.
class VoiceStrip : public MixerStrip {
    Q_OBJECT

public:
    VoiceStrip(const QString& title, const QString& label, QFrame& frame, Mixer& mixer,
               const std::function<void()>& select);

    void refresh() override;

private:
    enum Value { FirstCategory, SecondCategory, BankMsb, BankLsb, Program, Name };

    int value(Value which) const;
    void show(const char* label, const QString& text);

    const QString m_title;
    QList<CSimpleNotifier*> m_values;
};
