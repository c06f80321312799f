/*
 * Shows notifications through the desktop's notification service and runs a callback when one is
 * tapped. Showing first listens for signals, then sends the text and files the callback under the
 * id that the desktop returns. A tap or a closing signal takes the entry out again. A counter of
 * removals settles the race between removeAll and notifications whose id hasn't come back yet.
 */
#include "Platform/Device/DesktopNotifications.hpp"

#include <algorithm>

#include "Platform/Device/DesktopBus.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/Bundle.hpp"

namespace platform {

namespace {

const DesktopService desktop{"org.freedesktop.Notifications", "/org/freedesktop/Notifications",
                             "org.freedesktop.Notifications"};
constexpr auto tap = "default";  // on the notification itself

using Text = std::unique_ptr<char, decltype(&g_free)>;

// Some desktops read a text as markup, which others must not do with it.
Async<bool> readsMarkup() {
    const Variant answer = co_await callDesktop(desktop, "GetCapabilities", nullptr, "(as)");
    const Variant abilities = variant(g_variant_get_child_value(answer.get(), 0));
    // Only the array is ours to free; the strings in it belong to abilities, which has to live as
    // long.
    const std::unique_ptr<const char*, decltype(&g_free)> names(g_variant_get_strv(abilities.get(), nullptr),
                                                                g_free);
    co_return g_strv_contains(names.get(), "body-markup");
}

Async<std::uint32_t> notify(std::string title, std::string text) {
    // Without escaping, a less-than sign or an ampersand in the text could be read as the start of
    // markup.
    if (co_await readsMarkup()) text = Text(g_markup_escape_text(text.c_str(), -1), g_free).get();
    const std::string program = mainBundle().information()["CFBundleName"].string().value_or("");
    GVariantBuilder actions;
    g_variant_builder_init(&actions, G_VARIANT_TYPE_STRING_ARRAY);
    // Actions come in pairs of key and label, so this is one action: the key default, labelled
    // Open.
    for (const char* word : {tap, "Open"}) g_variant_builder_add(&actions, "s", word);
    const Variant answer =
        co_await callDesktop(desktop, "Notify",
                             variant(g_variant_new("(susssasa{sv}i)", program.c_str(), 0, "", title.c_str(),
                                                   text.c_str(), &actions, nullptr, -1)),
                             "(u)");
    std::uint32_t id = 0;
    g_variant_get(answer.get(), "(u)", &id);
    co_return id;
}

// Runs as a task of its own, so callers needn't wait.
void close(std::uint32_t id) {
    Task([id]() -> Async<> {
        try {
            co_await callDesktop(desktop, "CloseNotification", variant(g_variant_new("(u)", id)), "()");
        } catch (const DesktopError&) {
            // It has gone already.
        }
    });
}

}  // namespace

Async<NotificationAuthorization> DesktopNotifications::authorizationStatus() {
    try {
        // The answer itself is of no interest: that the service answers at all counts as
        // permission.
        co_await readsMarkup();
        co_return NotificationAuthorization::authorized;
    } catch (const DesktopError&) {
        co_return NotificationAuthorization::denied;
    }
}

void DesktopNotifications::show(const std::string& title, const std::string& text,
                                std::function<void()> tapped) {
    // The counter is copied when show is called. If it was 3 then and removeAll has made it 4
    // before the id arrives, the notification is closed at once instead of being kept.
    Task(this, [=, this, present = removals]() -> Async<> {
        try {
            if (!taps) listen();
            const Id id = co_await notify(title, text);
            if (present == removals)
                shown[id] = tapped;
            else
                close(id);
        } catch (const DesktopError& error) {
            logInfo(std::string("The desktop shows no notifications: ") + error.what(), "Notifications");
        }
    });
}

void DesktopNotifications::removeAll() {
    ++removals;
    // The map is emptied before the first close, so a late tap finds no callback.
    for (const auto& [id, tapped] : std::exchange(shown, {})) close(id);
    taps.cancel();
    closings.cancel();
}

void DesktopNotifications::listen() {
    taps = listenToDesktop(desktop, "ActionInvoked", [this](GVariant* signal) {
        if (!g_variant_is_of_type(signal, G_VARIANT_TYPE("(us)"))) return;
        Id id = 0;
        g_variant_get(signal, "(u&s)", &id, nullptr);
        // Taking the entry out first means that a callback runs at most once and may itself call
        // removeAll. Ids that aren't in the map, such as those of other programs, are ignored.
        if (const auto found = shown.extract(id)) found.mapped()();
    });
    closings = listenToDesktop(desktop, "NotificationClosed", [this](GVariant* signal) {
        if (!g_variant_is_of_type(signal, G_VARIANT_TYPE("(uu)"))) return;
        Id id = 0;
        g_variant_get(signal, "(uu)", &id, nullptr);
        shown.erase(id);
    });
}

}  // namespace platform
