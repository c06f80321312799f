#include "Platform/Device/PhotoChooser.hpp"

#include <gio/gio.h>
#include <unistd.h>

#include <algorithm>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Storage/Files.hpp"
#include "Tests/Support/Keyring.hpp"

namespace platform {

namespace {

constexpr auto interface =
    "<node><interface name='org.freedesktop.portal.FileChooser'><method name='OpenFile'>"
    "<arg type='s' direction='in'/><arg type='s' direction='in'/><arg type='a{sv}' direction='in'/>"
    "<arg type='o' direction='out'/></method></interface></node>";

// A desktop whose person always chooses the same file.
void answer(GDBusConnection* bus, const char* sender, const char*, const char*, const char*,
            GVariant* question, GDBusMethodInvocation* call, void* file) {
    const char* token = nullptr;
    g_variant_lookup(g_variant_get_child_value(question, 2), "handle_token", "&s", &token);
    std::string caller = sender + 1;
    std::ranges::replace(caller, '.', '_');
    const std::string request = "/org/freedesktop/portal/desktop/request/" + caller + "/" + token;
    g_dbus_method_invocation_return_value(call, g_variant_new("(o)", request.c_str()));

    GVariantBuilder results;
    g_variant_builder_init(&results, G_VARIANT_TYPE_VARDICT);
    const std::string uri = "file://" + *static_cast<std::string*>(file);
    const char* uris[] = {uri.c_str()};
    g_variant_builder_add(&results, "{sv}", "uris", g_variant_new_strv(uris, 1));
    g_dbus_connection_emit_signal(bus, nullptr, request.c_str(), "org.freedesktop.portal.Request", "Response",
                                  g_variant_new("(ua{sv})", 0, &results), nullptr);
}

void offerPortal(std::string& file) {
    char* address = g_dbus_address_get_for_bus_sync(G_BUS_TYPE_SESSION, nullptr, nullptr);
    const auto flags = GDBusConnectionFlags(G_DBUS_CONNECTION_FLAGS_AUTHENTICATION_CLIENT |
                                            G_DBUS_CONNECTION_FLAGS_MESSAGE_BUS_CONNECTION);
    auto* bus = g_dbus_connection_new_for_address_sync(address, flags, nullptr, nullptr, nullptr);
    ASSERT_TRUE(bus);
    static const GDBusInterfaceVTable methods{answer, nullptr, nullptr, {}};
    auto* description = g_dbus_node_info_new_for_xml(interface, nullptr);
    g_dbus_connection_register_object(bus, "/org/freedesktop/portal/desktop", description->interfaces[0],
                                      &methods, &file, nullptr, nullptr);
    g_dbus_connection_call_sync(bus, "org.freedesktop.DBus", "/org/freedesktop/DBus", "org.freedesktop.DBus",
                                "RequestName", g_variant_new("(su)", "org.freedesktop.portal.Desktop", 0),
                                nullptr, G_DBUS_CALL_FLAGS_NONE, -1, nullptr, nullptr);
}

void choosesThroughThePortal() {
    std::optional<std::string> chosen;
    std::string problem;
    const auto choose = [&] {
        problem.clear();
        Task<> task([&]() -> Async<> {
            try {
                chosen = co_await DesktopPhotoChooser().choosePhoto();
            } catch (const std::exception& error) {
                problem = error.what();
            }
        });
        mainQueue().runUntil([&] {
            while (g_main_context_iteration(nullptr, FALSE)) {
            }
            return chosen || !problem.empty();
        });
    };
    choose();
    EXPECT_EQ(problem, "Your pictures can't be opened on this desktop.") << "it has no portal";

    std::string file = std::filesystem::temp_directory_path() / ("photo" + std::to_string(getpid()));
    replaceFile(file, "a picture");
    offerPortal(file);
    choose();
    EXPECT_EQ(chosen, "a picture") << problem;
    std::filesystem::remove(file);
}

}  // namespace

TEST(PhotoChooserInASession, AsksTheDesktop) {
    withKeyring(choosesThroughThePortal);
}

}  // namespace platform
