#include <QPointer>

#include "include/editor_classes.h"
#include "include/menu_entries.h"
#include "sync_addon/BulkDialog.h"
#include "sync_addon/InitMixing.h"
#include "sync_addon/InitPart.h"
#include "sync_addon/Setup.h"
#include "sync_addon/SyncDialog.h"
#include "sync_addon/Utility.h"
#include "widgets/foundation/add_on_object.h"

// All that the user decides between the editor and its device: ports, settings, transfers and initialising.

namespace {

enum Item { MixingItem = 1, PartItem, SetupItem, UtilityItem, BulkItem, SyncItem };

constexpr Q_UINT16 plain = TEditorDescriptor::SingleInstance;
constexpr Q_UINT16 firstOfGroup = plain | TEditorDescriptor::SeparatorBefore;
constexpr AddOnEntry entries[] = {
    {MenuTitle::edit, MenuEntry::initializeMixing, "Ctrl+Delete", 200, 500, firstOfGroup},
    {MenuTitle::edit, MenuEntry::initializePartVoice, "Delete", 200, 600, plain},
    {MenuTitle::file, "Set&up...", "", 100, 600, firstOfGroup},
    {MenuTitle::file, MenuEntry::hardwareUtility, "", 100, 700, plain},
    {MenuTitle::bulk, "&Data Sync...", "Ctrl+D", 300, 100, firstOfGroup},
    {}, // the framework opens it when the device has to be brought into step
};
static_assert(SyncItem == syncDialogIndex && !entries[syncDialogIndex - 1].menu);
constexpr AddOnTable table{syncDialogClass, "SyncInit", "SyncInitAddOn", entries};

class SyncInitAddOn : public AddOnObject {
public:
    SyncInitAddOn() : AddOnObject(table) {}

    HRESULT Initialise(IMemAPI* memory, IClientServices* services) override
    {
        m_mixing->reset();
        m_part->reset();
        m_bulk->reset();
        return AddOnObject::Initialise(memory, services);
    }

    // Only one of these windows is open at any time.
    QWidget* CreateEditor(int item, HRESULT* result) override
    {
        if (m_window)
            m_window->close();
        return m_window = AddOnObject::CreateEditor(item, result);
    }

private:
    QWidget* open(int item, HRESULT&) override
    {
        switch (item) {
        case MixingItem:
            return new InitMixing(services(), m_mixing);
        case PartItem:
            return new InitPart(services(), m_part);
        case SetupItem:
            return new Setup(services());
        case UtilityItem:
            return new Utility(services());
        case BulkItem:
            return new BulkDialog(services(), m_bulk);
        default:
            return new SyncDialog(services());
        }
    }

    const KeptSelection<MixingSelection> m_mixing = nothingKept<MixingSelection>();
    const KeptSelection<PartSelection> m_part = nothingKept<PartSelection>();
    const KeptSelection<BulkSelection> m_bulk = nothingKept<BulkSelection>();
    QPointer<QWidget> m_window; // the last one
};

} // namespace

extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
{
    return new SyncInitAddOn;
}
