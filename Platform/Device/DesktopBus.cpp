/*
 * Calls services on the desktop's message bus and hears their signals without a GLib main loop.
 * Short calls block a background thread, while calls that wait for a person are sent
 * asynchronously and looked at every tenth of a second. Signals collect in a private context that
 * the main queue empties at the same pace. On top of both, askPerson makes a portal request: it
 * finds the running portal, listens for the response, sends the call and waits for an answer, a
 * crash or the end of its own waiting.
 */
#include "Platform/Device/DesktopBus.hpp"

#include <gio/gunixfdlist.h>

#include <algorithm>
#include <map>
#include <mutex>
#include <optional>

#include "Platform/Async/Background.hpp"

namespace platform {

namespace {

constexpr double betweenLooks = 0.1;  // for signals, in seconds

// Who is on the bus.
const DesktopService names{"org.freedesktop.DBus", "/org/freedesktop/DBus", "org.freedesktop.DBus"};

// Takes over the error: the message is copied into the exception before the error that holds it is
// freed.
[[noreturn]] void fail(GError* error) {
    const DesktopError failure(error->message);
    g_error_free(error);
    throw failure;
}

using Bus = std::shared_ptr<GDBusConnection>;

// One for all calls: what a service does for us ends with the connection that has asked for it.
Bus bus(GBusType type = G_BUS_TYPE_SESSION) {
    static std::mutex mutex;
    static std::map<GBusType, Bus> connections;
    const std::lock_guard lock(mutex);
    Bus& connection = connections[type];
    // A closed connection is replaced at the next call. Listeners made earlier keep the old one,
    // since they hold a reference of their own.
    if (connection && !g_dbus_connection_is_closed(connection.get())) return connection;
    GError* error = nullptr;
    // After a failure this is null, and a shared_ptr runs a custom deleter even for a null
    // pointer, hence the check inside.
    connection.reset(g_bus_get_sync(type, nullptr, &error), [](GDBusConnection* ended) {
        if (ended) g_object_unref(ended);
    });
    if (error) fail(error);
    // GLib would otherwise end the whole process when the bus closes the connection.
    g_dbus_connection_set_exit_on_close(connection.get(), FALSE);
    return connection;
}

// Signals come to a context of their own, since nobody here runs a loop for the bus.
class Listener {
 public:
    Listener(const DesktopService& service, const std::string& signal,
             std::function<void(GVariant* arguments)> hear)
        : hear(std::move(hear)) {
        // GDBus delivers a signal to the context that was the thread's default when subscribing.
        // It is pushed just for that moment, so that arrive runs inside look and nowhere else.
        g_main_context_push_thread_default(context.get());
        subscription = g_dbus_connection_signal_subscribe(
            connection.get(), service.name.c_str(), service.interface.c_str(), signal.c_str(),
            service.path.c_str(), nullptr, G_DBUS_SIGNAL_FLAGS_NONE, &arrive, this, nullptr);
        g_main_context_pop_thread_default(context.get());
    }
    ~Listener() { g_dbus_connection_signal_unsubscribe(connection.get(), subscription); }
    Listener(const Listener&) = delete;

    // Hands over what has arrived and returns at once when nothing is left.
    void look() {
        while (g_main_context_iteration(context.get(), FALSE)) {
        }
    }

 private:
    static void arrive(GDBusConnection*, const char*, const char*, const char*, const char*,
                       GVariant* arguments, void* listener) {
        static_cast<Listener*>(listener)->hear(arguments);
    }

    const std::shared_ptr<GMainContext> context{g_main_context_new(), g_main_context_unref};
    const Bus connection = bus();
    const std::function<void(GVariant* arguments)> hear;
    unsigned subscription = 0;
};

// No thread has to wait for its answer, so the program can end meanwhile.
class LongCall {
 public:
    LongCall(const DesktopService& service, const std::string& method, GVariant* arguments,
             const std::string& answerType) {
        g_main_context_push_thread_default(context.get());
        // G_MAXINT means no timeout, as a person may take longer than the usual limit for a call.
        g_dbus_connection_call(bus(service.bus).get(), service.name.c_str(), service.path.c_str(),
                               service.interface.c_str(), method.c_str(), arguments,
                               G_VARIANT_TYPE(answerType.c_str()), G_DBUS_CALL_FLAGS_NONE, G_MAXINT,
                               cancellation.get(), &arrive, this);
        g_main_context_pop_thread_default(context.get());
    }
    // The pending call holds a bare pointer to this object, so destruction has to wait until
    // arrive has run. Cancelling first makes that happen soon, even if the person hasn't decided
    // yet.
    ~LongCall() {
        g_cancellable_cancel(cancellation.get());
        while (!hasEnded) g_main_context_iteration(context.get(), TRUE);
        if (error) g_error_free(error);
    }
    LongCall(const LongCall&) = delete;

    // Throws DesktopError.
    std::optional<Variant> look() {
        while (g_main_context_iteration(context.get(), FALSE)) {
        }
        // The error is handed to fail, which frees it. Leaving null behind keeps the destructor
        // from freeing it a second time.
        if (error) fail(std::exchange(error, nullptr));
        return answer ? std::optional(answer) : std::nullopt;
    }

 private:
    static void arrive(GObject* connection, GAsyncResult* result, void* object) {
        auto* call = static_cast<LongCall*>(object);
        if (GVariant* answer =
                g_dbus_connection_call_finish(G_DBUS_CONNECTION(connection), result, &call->error))
            call->answer = variant(answer);
        call->hasEnded = true;
    }

    const std::shared_ptr<GMainContext> context{g_main_context_new(), g_main_context_unref};
    const std::shared_ptr<GCancellable> cancellation{g_cancellable_new(), g_object_unref};
    Variant answer;
    GError* error = nullptr;
    bool hasEnded = false;
};

using OpenFiles = std::shared_ptr<GUnixFDList>;

// The closure copies its arguments, so the variant and the file list stay alive while the
// background thread blocks. The timeout of -1 is GDBus's default, which is why calls that wait for
// a person go through LongCall instead.
Async<Variant> callWithFiles(DesktopService service, std::string method, Variant arguments,
                             std::string answerType, OpenFiles files) {
    co_return co_await inBackground([=] {
        GError* error = nullptr;
        GVariant* answer = g_dbus_connection_call_with_unix_fd_list_sync(
            bus(service.bus).get(), service.name.c_str(), service.path.c_str(), service.interface.c_str(),
            method.c_str(), arguments.get(), G_VARIANT_TYPE(answerType.c_str()), G_DBUS_CALL_FLAGS_NONE, -1,
            files.get(), nullptr, nullptr, &error);
        if (!answer) fail(error);
        return variant(answer);
    });
}

}  // namespace

Async<Variant> callDesktop(DesktopService service, std::string method, Variant arguments,
                           std::string answerType) {
    return callWithFiles(service, method, arguments, answerType, {});
}

Async<Variant> callDesktopAndPerson(DesktopService service, std::string method, Variant arguments,
                                    std::string answerType) {
    LongCall call(service, method, arguments.get(), answerType);
    while (true) {
        if (auto answer = call.look()) co_return *answer;
        // Leaving by this exception destroys the call, which cancels it on the bus.
        if (!co_await sleepFor(betweenLooks)) throw Abandoned();
    }
}

// Turns a well-known name into the unique one of its present owner, say
// org.freedesktop.portal.Desktop into :1.42. A service that isn't running is started first,
// because GetNameOwner fails for a name without an owner.
Async<DesktopService> running(DesktopService service) {
    const auto name = variant(g_variant_new("(s)", service.name.c_str()));
    const Variant answer = co_await callDesktop(names, "NameHasOwner", name, "(b)");
    gboolean runs = FALSE;
    g_variant_get(answer.get(), "(b)", &runs);
    if (!runs)
        co_await callDesktop(names, "StartServiceByName",
                             variant(g_variant_new("(su)", service.name.c_str(), 0)), "(u)");
    const Variant owner = co_await callDesktop(names, "GetNameOwner", name, "(s)");
    const char* present = nullptr;
    g_variant_get(owner.get(), "(&s)", &present);
    service.name = present;
    co_return service;
}

AnyCancellable listenToDesktop(const DesktopService& service, const std::string& signal,
                               std::function<void(GVariant* arguments)> hear) {
    // The repeating closure owns the listener, so the subscription lasts as long as the closure
    // does.
    auto listener = std::make_shared<Listener>(service, signal, std::move(hear));
    return mainQueue().repeating(betweenLooks, [listener] { listener->look(); });
}

DesktopService desktopPortal(const std::string& interface) {
    return {"org.freedesktop.portal.Desktop", "/org/freedesktop/portal/desktop",
            "org.freedesktop.portal." + interface};
}

Async<Variant> askPerson(DesktopService portal, std::string method,
                         std::function<GVariant*(const char* token)> arguments, OpenFiles files) {
    const std::string token = "question" + std::to_string(g_random_int());
    // The portal derives the path of a request from the caller's unique name, without the colon
    // and with underscores for dots. The caller :1.42 with the token question7 gets a path ending
    // in /request/1_42/question7.
    std::string caller = g_dbus_connection_get_unique_name(bus().get()) + 1;
    std::ranges::replace(caller, '.', '_');

    // Empty means no answer yet; a null variant inside means that the person has refused.
    std::optional<Variant> answer;
    portal = co_await running(portal);
    DesktopService request = desktopPortal("Request");
    request.name = portal.name;
    request.path += "/request/" + caller + "/" + token;
    // Listening starts before the call goes out, since the response could otherwise come before
    // anybody hears it.
    const auto listening = listenToDesktop(request, "Response", [&answer](GVariant* response) {
        // Starting from 1 makes a response of an unexpected type count as a refusal. Zero is the
        // portal's code for consent.
        std::uint32_t refusal = 1;
        GVariant* results = nullptr;
        if (g_variant_is_of_type(response, G_VARIANT_TYPE("(ua{sv})")))
            g_variant_get(response, "(u@a{sv})", &refusal, &results);
        const Variant kept = results ? variant(results) : nullptr;
        answer = refusal ? nullptr : kept;
    });
    bool hasCrashed = false;
    const auto watching = listenToDesktop(names, "NameOwnerChanged", [&](GVariant* change) {
        const char *name = nullptr, *owner = nullptr;
        g_variant_get(change, "(&s&s&s)", &name, nullptr, &owner);
        // An empty new owner means that the name has left the bus. This compares with the unique
        // name from running, so a portal that is started again afterwards doesn't hide the crash.
        if (name == portal.name && !*owner) hasCrashed = true;
    });
    // What comes back here is just the handle of the request; the decision arrives later as the
    // signal.
    co_await callWithFiles(portal, method, variant(arguments(token.c_str())), "(o)", files);
    while (!answer) {
        if (hasCrashed) throw DesktopError("It ended before the person had decided");
        if (!co_await sleepFor(betweenLooks)) co_return nullptr;
    }
    co_return *answer;
}

}  // namespace platform
