#pragma once

#include <QObject>

#include "widgets/foundation/key_repeats.h"

class IClientServices;

// Opens the manual when the user presses F1 in any window of the program. The menu entry can't do this: it doesn't get
// the key during a dialog or a question, and it would open the manual again and again while the key is held.
class HelpKey : public QObject {
public:
    HelpKey(IClientServices& services, QObject* parent);

private:
    bool eventFilter(QObject* receiver, QEvent* event) override;

    IClientServices& m_services;
    KeyRepeats m_repeats;
};
