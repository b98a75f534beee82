#include "console/frame/application_object.h"

#include "console/frame/editor_memory.h"
#include "console/frame/timers.h"
#include "console/sync/identity_request.h"

ZebQObject::ZebQObject(EditorMemory& memory) : ModelServiceQObject(memory), m_memory(memory) {}
ZebQObject::~ZebQObject() = default;

void ZebQObject::initialize() {}

void ZebQObject::emitUpdateUndoRedoStatus() {}

void ZebQObject::emitPerformedUndoRedo(bool, const QList<IMemAPI::TSingleBaseAddress>&) {}

void ZebQObject::emitBeforeTypeChange() {}

void ZebQObject::emitCancelCompare() {}

void ZebQObject::emitCancelLibrary() {}

void ZebQObject::emitVoiceChanged(int) {}

void ZebQObject::emitMeterLevelReceived(int, unsigned char*) {}

void ZebQObject::emitSelfCompare(bool) {}

void ZebQObject::emitWaitBulk(bool) {}

void ZebQObject::emitNoteOn(int, int, int) {}

void ZebQObject::emitNoteOff(int, int, int) {}

void ZebQObject::emitNoteAllOff() {}

void ZebQObject::emitMenuBarEnabled(bool) {}

void ZebQObject::emitSyncDialogStart() {}

void ZebQObject::emitSyncDialogRestart() {}

void ZebQObject::emitModeChanging(bool) {}

void ZebQObject::emitBulkTypeChange(Bulk::BulkType) {}

void ZebQObject::emitBulkProgress(int) {}

void ZebQObject::emitBulkError(Bulk::Error) {}

void ZebQObject::emitBulkEnd(bool) {}

void ZebQObject::startUndoTimer() {}

void ZebQObject::startBulkTimer() {}

void ZebQObject::stopBulkTimer() {}

void ZebQObject::startHeartBeatTimer() {}

void ZebQObject::stopHeartBeatTimer() {}

bool ZebQObject::isBulkTransmitting() const
{
    return {};
}

void ZebQObject::clearAllEditFlags() {}

void ZebQObject::initialAllCompareData() {}

bool ZebQObject::eventFilter(QObject*, QEvent*)
{
    return {};
}

QString ZebQObject::DSL_moduleName()
{
    return {};
}

const char* ZebQObject::DSL_hostAppName()
{
    return {};
}

HRESULT ZebQObject::DSL_newSession()
{
    return {};
}

HRESULT ZebQObject::DSL_saveViaStream(QDataStream&, int)
{
    return {};
}

HRESULT ZebQObject::DSL_loadViaStream(QDataStream&, int)
{
    return {};
}

void ZebQObject::DSL_eraseCurrentDocument(int) {}

void ZebQObject::DSL_updateDocumentStatus(QString&) {}

void ZebQObject::newUndoAction() {}

void ZebQObject::changingMode(int) {}

void ZebQObject::bulkTimeOut() {}

void ZebQObject::heartBeatTimeOut() {}

void ZebQObject::editFlagChanged(int) {}

void ZebQObject::callOffPreventOpenSyncDialog() {}

void ZebQObject::clearInsEffArpSw() {}
