#include "Platform/Device/PhotoChooser.hpp"

#include <gio/gio.h>

#include <algorithm>
#include <filesystem>
#include <memory>
#include <stdexcept>

#include "Platform/Async/Background.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/Files.hpp"

namespace platform {

namespace {

constexpr auto portal = "org.freedesktop.portal.Desktop";
constexpr auto portalPath = "/org/freedesktop/portal/desktop";
constexpr std::uintmax_t largestFile = 100'000'000;

struct Release {
    void operator()(GDBusConnection* bus) const { g_object_unref(bus); }
    void operator()(GMainContext* context) const { g_main_context_unref(context); }
    void operator()(GVariant* value) const { g_variant_unref(value); }
    void operator()(GError* error) const { g_error_free(error); }
    void operator()(char* text) const { g_free(text); }
};
template <class T>
using Owned = std::unique_ptr<T, Release>;

// The desktop's window, from its opening to the person's answer. The answer comes to a context of its own, since
// nobody here runs a loop for the bus.
class Dialog {
 public:
    Dialog() {
        g_main_context_push_thread_default(context.get());
        GError* error = nullptr;
        bus.reset(g_bus_get_sync(G_BUS_TYPE_SESSION, nullptr, &error));
        if (bus)
            open();
        else
            fail(error);
        g_main_context_pop_thread_default(context.get());
    }
    ~Dialog() {
        if (bus) g_dbus_connection_signal_unsubscribe(bus.get(), response);
    }
    Dialog(const Dialog&) = delete;

    bool isAnswered() {
        while (g_main_context_iteration(context.get(), FALSE)) {
        }
        return answered;
    }
    std::optional<std::string> file() const {
        if (failed) throw std::runtime_error("Your pictures can't be opened on this desktop.");
        return chosen;
    }

 private:
    void open() {
        std::string sender = g_dbus_connection_get_unique_name(bus.get()) + 1;
        std::ranges::replace(sender, '.', '_');
        const std::string token = "photo" + std::to_string(g_random_int());
        const std::string request = std::string(portalPath) + "/request/" + sender + "/" + token;
        response = g_dbus_connection_signal_subscribe(bus.get(), portal, "org.freedesktop.portal.Request",
                                                      "Response", request.c_str(), nullptr,
                                                      G_DBUS_SIGNAL_FLAGS_NONE, &hear, this, nullptr);
        GVariantBuilder options;
        g_variant_builder_init(&options, G_VARIANT_TYPE_VARDICT);
        g_variant_builder_add(&options, "{sv}", "handle_token", g_variant_new_string(token.c_str()));
        g_variant_builder_add(
            &options, "{sv}", "filters",
            g_variant_new_parsed("[('PNG, JPEG', [(uint32 1, 'image/png'), (uint32 1, 'image/jpeg')])]"));
        g_dbus_connection_call(bus.get(), portal, portalPath, "org.freedesktop.portal.FileChooser",
                               "OpenFile", g_variant_new("(ssa{sv})", "", "Choose a picture", &options),
                               G_VARIANT_TYPE("(o)"), G_DBUS_CALL_FLAGS_NONE, -1, nullptr, &opened, this);
    }

    // Both are called from isAnswered() only.
    static void opened(GObject* bus, GAsyncResult* result, void* dialog) {
        GError* error = nullptr;
        const Owned<GVariant> request(g_dbus_connection_call_finish(G_DBUS_CONNECTION(bus), result, &error));
        if (!request) static_cast<Dialog*>(dialog)->fail(error);
    }
    static void hear(GDBusConnection*, const char*, const char*, const char*, const char*, GVariant* answer,
                     void* dialog) {
        auto& self = *static_cast<Dialog*>(dialog);
        self.answered = true;
        if (!g_variant_is_of_type(answer, G_VARIANT_TYPE("(ua{sv})"))) return;
        const Owned<GVariant> results(g_variant_get_child_value(answer, 1));
        const Owned<GVariant> files(
            g_variant_lookup_value(results.get(), "uris", G_VARIANT_TYPE_STRING_ARRAY));
        if (!files || g_variant_n_children(files.get()) == 0) return;
        const Owned<GVariant> first(g_variant_get_child_value(files.get(), 0));
        const Owned<char> path(
            g_filename_from_uri(g_variant_get_string(first.get(), nullptr), nullptr, nullptr));
        if (path) self.chosen = path.get();
    }
    void fail(GError* error) {
        const Owned<GError> reason(error);
        logError(std::string("No window to choose a file: ") + reason->message, "Photos");
        answered = failed = true;
    }

    const Owned<GMainContext> context{g_main_context_new()};
    Owned<GDBusConnection> bus;
    unsigned response = 0;
    bool answered = false, failed = false;
    std::optional<std::string> chosen;
};

}  // namespace

Async<std::optional<std::string>> DesktopPhotoChooser::choosePhoto() {
    Dialog dialog;
    while (!dialog.isAnswered()) co_await sleepFor(0.1);
    const auto file = dialog.file();
    if (!file) co_return std::nullopt;
    co_return co_await inBackground([file = std::filesystem::path(*file)] {
        if (std::filesystem::file_size(file) > largestFile)
            throw std::runtime_error("This picture is too large.");
        return readFile(file);
    });
}

}  // namespace platform
