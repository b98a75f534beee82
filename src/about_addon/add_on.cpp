#include "about_addon/about.h"
#include "widgets/foundation/add_on_object.h"

namespace {

constexpr AddOnEntry entries[] = {{"&Help", "&About", "", 500, 200}};
constexpr AddOnTable table{
    {0x918AE6B7, 0x0813, 0x40F8, {0xA1, 0x82, 0x1B, 0x9D, 0xA8, 0xF1, 0x4B, 0xD8}}, "Help", "aboutAddOn", entries};

class aboutAddOn : public AddOnObject {
public:
    aboutAddOn() : AddOnObject(table) {}

private:
    QWidget* open(int, HRESULT&) override { return new about(services()); }
};

} // namespace

extern "C" KV_API IGenericEditorPluginInterface* zeb_factory()
{
    return new aboutAddOn;
}
