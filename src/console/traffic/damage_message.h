#pragma once

#include <QObject>
#include <QPointer>

#include "include/device_address.h"

class EditorDocument;
class NamedValues;
class QMessageBox;

// Tells the user of a sound that arrived damaged. The message doesn't disturb the user's playing, and there are never
// two at a time.
class DamageMessage : public QObject {
public:
    DamageMessage(NamedValues& memory, EditorDocument& document);
    ~DamageMessage() override;

    void show(const ZebEditorMidi::Address& sound); // Call it on any thread.

private:
    void open(const QString& text);

    NamedValues& m_memory;
    EditorDocument& m_document;
    QPointer<QMessageBox> m_box;
};
