#pragma once

#include <gio/gio.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

#include "Platform/Async/MainQueue.hpp"

namespace platform {

// A service of the desktop on the present session's bus, as another program would offer it. It answers while the test waits
// in until(). For tests inside withKeyring().
class DesktopStandIn {
 public:
    using Answer =
        std::function<GVariant*(const std::string& method, GVariant* arguments, const std::string& caller)>;

    DesktopStandIn(const char* name, const char* path, const char* description, Answer answer)
        : path(path), answer(std::move(answer)) {
        char* address = g_dbus_address_get_for_bus_sync(G_BUS_TYPE_SESSION, nullptr, nullptr);
        const auto flags = GDBusConnectionFlags(G_DBUS_CONNECTION_FLAGS_AUTHENTICATION_CLIENT |
                                                G_DBUS_CONNECTION_FLAGS_MESSAGE_BUS_CONNECTION);
        bus = g_dbus_connection_new_for_address_sync(address, flags, nullptr, nullptr, nullptr);
        g_free(address);
        static const GDBusInterfaceVTable methods{hear, nullptr, nullptr, {}};
        auto* node = g_dbus_node_info_new_for_xml(description, nullptr);
        interface = node->interfaces[0]->name;
        g_dbus_connection_register_object(bus, path, node->interfaces[0], &methods, this, nullptr, nullptr);
        g_dbus_connection_call_sync(bus, "org.freedesktop.DBus", "/org/freedesktop/DBus",
                                    "org.freedesktop.DBus", "RequestName", g_variant_new("(su)", name, 0),
                                    nullptr, G_DBUS_CALL_FLAGS_NONE, -1, nullptr, nullptr);
    }

    // What came along with the call that is being answered.
    GUnixFDList* files = nullptr;

    void tell(const char* signal, GVariant* arguments) { tell(path, interface, signal, arguments); }
    // The person has decided on what a program has asked them, with its options at the end.
    void decide(const std::string& caller, GVariant* question, bool agrees, GVariantBuilder* results) {
        const char* token = nullptr;
        g_variant_lookup(g_variant_get_child_value(question, g_variant_n_children(question) - 1),
                         "handle_token", "&s", &token);
        std::string sender = caller.substr(1);
        std::ranges::replace(sender, '.', '_');
        tell("/org/freedesktop/portal/desktop/request/" + sender + "/" + token,
             "org.freedesktop.portal.Request", "Response",
             g_variant_new("(ua{sv})", agrees ? 0 : 1, results));
    }

    // The service has crashed.
    void end() {
        g_dbus_connection_flush_sync(bus, nullptr, nullptr);
        g_dbus_connection_close_sync(bus, nullptr, nullptr);
    }

    static bool until(const std::function<bool()>& condition, double seconds = 10) {
        const auto pulse =
            mainQueue().repeating(0.01, [] {});  // or the queue sleeps while somebody waits for an answer
        return mainQueue().runUntil(
            [&] {
                while (g_main_context_iteration(nullptr, FALSE)) {
                }
                return condition();
            },
            seconds);
    }

 private:
    void tell(const std::string& from, const std::string& of, const char* signal, GVariant* arguments) {
        g_dbus_connection_emit_signal(bus, nullptr, from.c_str(), of.c_str(), signal, arguments, nullptr);
    }
    static void hear(GDBusConnection*, const char* sender, const char*, const char*, const char* method,
                     GVariant* arguments, GDBusMethodInvocation* call, void* service) {
        auto* self = static_cast<DesktopStandIn*>(service);
        self->files = g_dbus_message_get_unix_fd_list(g_dbus_method_invocation_get_message(call));
        g_dbus_method_invocation_return_value(call, self->answer(method, arguments, sender));
    }

    const std::string path;
    const Answer answer;
    std::string interface;
    GDBusConnection* bus = nullptr;  // not released until the program ends
};

}  // namespace platform
