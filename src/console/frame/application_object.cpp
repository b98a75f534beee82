#include "console/frame/application_object.h"

#include "console/editing/undo_pause.h"
#include "console/frame/editor_memory.h"
#include "console/sync/sync_managers.h"
#include "console/traffic/midi_receive.h"
#include "memapi/notifiers.h"

using namespace std::chrono_literals;

ZebQObject::ZebQObject(EditorMemory& memory) : EditorSignals(memory), EditorDocument(memory.core()), m_memory(memory)
{
    if (QCoreApplication::instance()) // this may run on another thread than the application's
        moveToThread(QCoreApplication::instance()->thread());
}

ZebQObject::~ZebQObject() = default;

void ZebQObject::initialize()
{
    // The slots are called even if two quick changes have brought the old value back: the device and the window's title
    // have followed the first change.
    for (CSimpleNotifier* watcher :
         {CSimpleNotifier::Create(m_memory, this, "00kEditorState/kMode", 0, SLOT(changingMode(int))),
          CSimpleNotifier::Create(m_memory, this, "00kEditFlag/kAll", 0, SLOT(editFlagChanged(int)))})
        watcher->setAlwaysUpdate(true);
    m_memory.assignEditContext(this, -1, -1, -1);

    m_undoTimer = std::make_unique<QTimer>();
    connect(m_undoTimer.get(), &QTimer::timeout, this, &ZebQObject::newUndoAction);
    // Sounds can also change without an edit, or back to those of the document's file.
    m_editFlagTimer = std::make_unique<QTimer>();
    connect(m_editFlagTimer.get(), &QTimer::timeout, this, [this] {
        updateEditFlags();
        m_core.edited.saveNeededCopies();
    });
    m_editFlagTimer->start(2s);
    m_core.widgetEdits.turned = [this] { startUndoTimer(); };
    m_core.presence.begin();
    m_memory.ports().async().createOutputThread();
}

void ZebQObject::startUndoTimer()
{
    if (m_undoTimer)
        m_undoTimer->start(undoPause());
}

void ZebQObject::changingMode(int mode)
{
    showMode(mode);
    if (m_core.chosenMode.takeQuestion())
        m_memory.allowSync(ZebIMemAPI::SyncWish::Question);
}

// The flag can also be set where nothing differs from the document's file.
void ZebQObject::editFlagChanged(int)
{
    updateEditFlags();
    DSL_tellStatus();
}

bool ZebQObject::isFetching() const
{
    const auto fetches = [](const CSyncManager* sync) { return sync && sync->isFetching(); };
    return m_memory.transferHolder() == TransferHolder::Fetch || fetches(m_memory.autoSyncManager())
           || fetches(m_memory.dataSyncManager());
}

void ZebQObject::abandonFetches()
{
    m_memory.receiver()->fetches().abandon();
}
