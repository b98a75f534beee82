#include <algorithm>

#include <QApplication>
#include <QMessageBox>

#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "include/client_services.h"
#include "include/device_address_names.h"

void ZebQObject::emitUpdateUndoRedoStatus()
{
    emit updateUndoRedoStatus();
}

void ZebQObject::emitPerformedUndoRedo(bool undo, const QList<IMemAPI::TSingleBaseAddress>& addresses)
{
    emit performedUndoRedo(undo, addresses);
}

void ZebQObject::emitBeforeTypeChange()
{
    emit beforeTypeChange();
}

void ZebQObject::emitCancelCompare()
{
    emit cancelCompare();
}

void ZebQObject::emitCancelLibrary()
{
    emit cancelLibrary();
}

void ZebQObject::emitVoiceChanged(int part)
{
    emit voiceChanged(part);
}

// Signals are held back while a page is bound. The device tells these things only once.

void ZebQObject::emitVoicesReceived()
{
    const std::lock_guard lock(*m_memory.mutex());
    emit voicesReceived();
}

void ZebQObject::emitDeviceSoundChanged()
{
    const std::lock_guard lock(*m_memory.mutex());
    emit deviceSoundChanged();
}

void ZebQObject::emitSelfCompare(bool on)
{
    const std::lock_guard lock(*m_memory.mutex());
    emit selfCompare(on);
}

void ZebQObject::emitMeterLevelReceived(int length, unsigned char* message)
{
    emit meterLevelReceived(length, message);
}

void ZebQObject::emitWaitBulk(bool waiting)
{
    emit waitBulk(waiting);
}

void ZebQObject::emitNoteOn(int channel, int note, int velocity)
{
    m_memory.callNoteOnCallback(channel, note, velocity);
    emit noteOn(channel, note, velocity);
}

void ZebQObject::emitNoteOff(int channel, int note, int velocity)
{
    m_memory.callNoteOffCallback(channel, note, velocity);
    emit noteOff(channel, note, velocity);
}

void ZebQObject::emitNoteAllOff()
{
    emit noteAllOff();
}

void ZebQObject::emitMenuBarEnabled(bool enabled)
{
    if (enabled)
        emit enableMenuBar();
    else
        emit disableMenuBar();
}

void ZebQObject::emitSyncDialogStart()
{
    emit syncDialogStart();
}

void ZebQObject::emitSyncDialogRestart()
{
    emit syncDialogRestart();
}

void ZebQObject::emitModeChanging(bool changing)
{
    emit modeChanging(changing);
}

// Whoever plays goes on playing, and a bad cable is told of once.
void ZebQObject::tellOfDamagedSound(const ZebEditorMidi::Address& sound)
{
    const bool isOfPart = sound == DeviceAddress::kPartVoiceHeader.plusLow(sound.low);
    const QString name = isOfPart ? tr("The voice of part %1").arg(sound.low + 1) : tr("A sound");
    const QString text = tr("%1 arrived damaged from the device, and so it did when it was asked for again. What you "
                            "see may differ from what you hear.\n\nPlease check the cable and choose the sound again.");
    const auto tell = [this, message = text.arg(name)] {
        if (m_damageMessage)
            return;
        QWidget* parent = nullptr;
        if (m_memory.MAPI_cs())
            m_memory.MAPI_cs()->GetMainWidget(&parent);
        m_damageMessage = new QMessageBox(QMessageBox::Warning, DSL_moduleName(), message, QMessageBox::Ok, parent);
        m_damageMessage->setAttribute(Qt::WA_DeleteOnClose);
        m_damageMessage->setModal(false);
        m_damageMessage->show();
    };
    QMetaObject::invokeMethod(this, tell, Qt::QueuedConnection);
}

bool ZebQObject::askToReplaceVoices(const QStringList& names)
{
    constexpr qsizetype shownSum = 12;
    QString list = names.first(std::min(names.size(), shownSum)).join(", ");
    if (names.size() > shownSum)
        list += tr(" and %1 more").arg(names.size() - shownSum);
    const QString text = tr("The device has its own voices. There, this replaces: %1. Do you want that?").arg(list);
    const QPointer<QMessageBox> question( // the device can close the window that asks
        new QMessageBox(QMessageBox::Question, DSL_moduleName(), text, QMessageBox::Yes | QMessageBox::No,
                        QApplication::activeWindow()));
    question->setTextFormat(Qt::PlainText);
    question->setDefaultButton(QMessageBox::No);
    QApplication::setOverrideCursor(Qt::ArrowCursor); // whoever asks may have shown that it is busy
    const int answer = question->exec();
    QApplication::restoreOverrideCursor();
    delete question;
    return answer == QMessageBox::Yes;
}
