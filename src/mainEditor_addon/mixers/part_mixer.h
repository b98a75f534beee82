#pragma once

#include "mainEditor_addon/mixers/mixer.h"

class CSimpleNotifier;

class PartMixer : public Mixer {
    Q_OBJECT

public:
    PartMixer(Form form, ViewHost& window);

private:
    void addPart(int part, Form form);
    void showMultiName();
    void showSolo();

    CSimpleNotifier* m_multiName;
    QList<CSimpleNotifier*> m_solo; // the solo part, and whether solo is on
};
