#include "host/x_desktop.h"

#include <cstdint>
#include <cstdlib>
#include <memory>
#include <string_view>

#include <QByteArray>
#include <QList>
#include <QRect>

#include <xcb/randr.h>
#include <xcb/xcb.h>

namespace {

struct Free {
    void operator()(void* reply) const { std::free(reply); }
};
template <typename T> using Reply = std::unique_ptr<T, Free>;

Reply<xcb_get_property_reply_t> rootProperty(xcb_connection_t* server, xcb_window_t root, xcb_atom_t name)
{
    constexpr uint32_t enough = 0x10000;
    const auto request = xcb_get_property(server, false, root, name, XCB_ATOM_ANY, 0, enough);
    return Reply<xcb_get_property_reply_t>(xcb_get_property_reply(server, request, nullptr));
}

// The primary monitor, or all of the screen if the server does not know of monitors.
QRect primaryMonitor(xcb_connection_t* server, const xcb_screen_t& screen)
{
    const QRect everything(0, 0, screen.width_in_pixels, screen.height_in_pixels);
    if (!xcb_get_extension_data(server, &xcb_randr_id)->present)
        return everything;
    const auto request = xcb_randr_get_monitors(server, screen.root, true);
    const Reply<xcb_randr_get_monitors_reply_t> reply(xcb_randr_get_monitors_reply(server, request, nullptr));
    if (!reply)
        return everything;

    QRect chosen;
    for (auto monitor = xcb_randr_get_monitors_monitors_iterator(reply.get()); monitor.rem > 0;
         xcb_randr_monitor_info_next(&monitor)) {
        if (chosen.isEmpty() || monitor.data->primary)
            chosen = QRect(monitor.data->x, monitor.data->y, monitor.data->width, monitor.data->height);
    }
    return chosen.isEmpty() ? everything : chosen;
}

// The area of all monitors together without panels. Null if no window manager tells it.
QRect workArea(xcb_connection_t* server, xcb_window_t root)
{
    constexpr std::string_view name = "_NET_WORKAREA";
    const auto request = xcb_intern_atom(server, true, name.size(), name.data());
    const Reply<xcb_intern_atom_reply_t> atom(xcb_intern_atom_reply(server, request, nullptr));
    if (!atom || atom->atom == XCB_ATOM_NONE)
        return {};
    const auto property = rootProperty(server, root, atom->atom);
    if (!property || property->format != 32 || property->value_len < 4)
        return {};
    const auto* area = static_cast<const uint32_t*>(xcb_get_property_value(property.get()));
    return QRect(int(area[0]), int(area[1]), int(area[2]), int(area[3]));
}

double desktopDpi(xcb_connection_t* server, xcb_window_t root)
{
    const auto property = rootProperty(server, root, XCB_ATOM_RESOURCE_MANAGER);
    if (!property || property->format != 8)
        return 96;
    const QByteArray resources(static_cast<const char*>(xcb_get_property_value(property.get())), property->value_len);
    for (const QByteArray& line : resources.split('\n')) {
        if (line.startsWith("Xft.dpi:")) {
            const double dpi = line.mid(line.indexOf(':') + 1).trimmed().toDouble();
            return dpi > 0 ? dpi : 96;
        }
    }
    return 96;
}

} // namespace

std::optional<XDesktop> askXServer()
{
    int screenNumber = 0;
    const std::unique_ptr<xcb_connection_t, decltype(&xcb_disconnect)> connection(xcb_connect(nullptr, &screenNumber),
                                                                                  &xcb_disconnect);
    xcb_connection_t* server = connection.get();
    if (xcb_connection_has_error(server))
        return std::nullopt;
    auto screen = xcb_setup_roots_iterator(xcb_get_setup(server));
    while (screenNumber-- > 0 && screen.rem > 1)
        xcb_screen_next(&screen);

    const QRect monitor = primaryMonitor(server, *screen.data);
    const QRect free = workArea(server, screen.data->root) & monitor;
    return XDesktop{free.isEmpty() ? monitor.size() : free.size(), desktopDpi(server, screen.data->root)};
}
