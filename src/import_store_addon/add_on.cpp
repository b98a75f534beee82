/*
 * Four menu entries lead to two kinds of action: items 1 and 4 open a window, while 2 and 3 work
 * on the editor's memory at once and return no window. The menu table, the item numbers and the
 * branches of the add-on object all rest on the same order, counted from 1.
 */
#include "import_store_addon/Import.h"
#include "import_store_addon/StoreVoice.h"
#include "include/menu_entries.h"
#include "memapi/editor_interface.h"
#include "utilities/edit/line_edit.h"
#include "widgets/foundation/add_on_object.h"

// Brings voices in from other documents, and has the device store what was edited.

namespace {

enum Item { ImportItem = 1, StoreGlobal, StoreMixing, StoreVoiceItem };

constexpr Q_UINT16 plain = TEditorDescriptor::SingleInstance;
constexpr Q_UINT16 firstOfGroup = plain | TEditorDescriptor::SeparatorBefore;
constexpr AddOnEntry entries[] = {
    {MenuTitle::file, "&Import...", "Ctrl+I", 100, 500, firstOfGroup},
    {MenuTitle::edit, MenuEntry::storeGlobal, "", 200, 700, firstOfGroup},
    {MenuTitle::edit, MenuEntry::storeMixing, "", 200, 800, plain},
    {MenuTitle::edit, MenuEntry::storeVoice, "", 200, 900, plain},
};
// An item's number is its index plus one, so StoreGlobal, 2, must find its text at entries[1]. The
// build stops here if the two orders drift apart.
static_assert(std::size(entries) == StoreVoiceItem && entries[StoreGlobal - 1].text == MenuEntry::storeGlobal
              && entries[StoreMixing - 1].text == MenuEntry::storeMixing
              && entries[StoreVoiceItem - 1].text == MenuEntry::storeVoice);
constexpr AddOnTable table{{0x3372118D, 0xDF1E, 0x44F0, {0x94, 0xAF, 0xC0, 0xDC, 0xE4, 0xC1, 0xCD, 0x2D}},
                           nullptr,
                           "ImportStoreAddOn",
                           entries};

class ImportStoreAddOn : public AddOnObject {
public:
    ImportStoreAddOn() : AddOnObject(table) {}

private:
    QWidget* open(int item, HRESULT& result) override
    {
        if (item == ImportItem)
            return new Import(services());
        if (item == StoreVoiceItem)
            return new StoreVoice(services());
        // Text that is still in an edit field has to be accepted before the store command, or the
        // device would store the old name.
        NS_Utilities::acceptTypedText();
        // A missing memory gives null here as well, and the caller then gets E_FAIL.
        auto* editor = dynamic_cast<ZebIMemAPI*>(memory());
        if (!editor)
            result = E_FAIL;
        else
            result = item == StoreGlobal ? editor->storeGlobal() : editor->storeMixing();
        return nullptr;
    }
};

} // namespace

extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
{
    return new ImportStoreAddOn;
}
