#include <algorithm>

#include <QApplication>
#include <QDir>
#include <QMessageBox>

#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "include/client_services.h"
#include "include/device_address_names.h"
#include "utilities/dialogs.h"
#include "utilities/directories.h"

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

bool ZebQObject::askToReplaceVoices(const QStringList& ofEditor, const QStringList& ofDevice)
{
    const auto listed = [](const QStringList& names) {
        constexpr qsizetype shownSum = 12;
        const QString list = names.first(std::min(names.size(), shownSum)).join(", ");
        return names.size() > shownSum ? list + tr(" and %1 more").arg(names.size() - shownSum) : list;
    };
    QStringList replaced;
    if (!ofEditor.isEmpty())
        replaced += tr("This replaces your own: %1.").arg(listed(ofEditor));
    if (!ofDevice.isEmpty())
        replaced += tr("The device has its own voices. There, this replaces: %1.").arg(listed(ofDevice));
    return askToReplace(replaced.join(' '));
}

bool ZebQObject::askToReplacePartVoice(int part)
{
    return askToReplace(tr("This replaces the voice of part %1, which was edited and not stored.").arg(part + 1));
}

bool ZebQObject::askToReplaceOwn(const QStringList& own, const QString& faultOfCopy, const QString& howToKeep)
{
    const QString folder = QDir(NS_Utilities::documentsFolder()) == QDir::home() ? tr("home") : tr("Documents");
    QString advice = faultOfCopy.isEmpty()
                         ? tr("\n\nWhat it replaces stays in your %1 folder, under \"Before Start\".").arg(folder)
                         : tr("\n\nThe copy in \"Before Start\" could not be saved: %1.").arg(faultOfCopy);
    if (!howToKeep.isEmpty())
        advice += "\n\n" + howToKeep;
    return askToReplace(tr("This replaces your own: %1.").arg(own.join(", ")), advice);
}

bool ZebQObject::askToReplace(const QString& replaced, const QString& advice)
{
    return NS_Utilities::ask(QApplication::activeWindow(), DSL_moduleName(),
                             tr("%1 Do you want that?").arg(replaced) + advice, QMessageBox::Yes | QMessageBox::No,
                             QMessageBox::No)
           == QMessageBox::Yes;
}
