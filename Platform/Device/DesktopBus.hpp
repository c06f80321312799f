#pragma once

#include <gio/gio.h>

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>

#include "Platform/Async/Async.hpp"

namespace platform {

// The bus on which the programs of a person's desktop serve one another, and the one of the whole computer. Where there is
// none, each call says so.

struct DesktopError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

struct DesktopService {
    std::string name, path, interface;
    GBusType bus = G_BUS_TYPE_SESSION;
};

using Variant = std::shared_ptr<GVariant>;
inline Variant variant(GVariant* value) {
    return {g_variant_take_ref(value), g_variant_unref};
}

// Its answer is of the given type. Throws DesktopError.
Async<Variant> callDesktop(DesktopService service, std::string method, Variant arguments,
                           std::string answerType);

// The same for what waits until a person has decided, who may take their time.
Async<Variant> callDesktopAndPerson(DesktopService service, std::string method, Variant arguments,
                                    std::string answerType);

// The same service under the name by which the bus knows it at present. Whoever listens to that one misses nothing from
// the first moment on. Starts it if need be. Throws DesktopError.
Async<DesktopService> running(DesktopService service);

// What the service tells everybody. Throws DesktopError.
[[nodiscard]] AnyCancellable listenToDesktop(const DesktopService& service, const std::string& signal,
                                             std::function<void(GVariant* arguments)> hear);

// What the desktop does for programs only if the person agrees, perhaps in a window of its own.
DesktopService desktopPortal(const std::string& interface);

// The arguments get the token by which the person's answer is found, and name open files by their place among those that
// go along. Nothing when the person refuses. Throws DesktopError.
Async<Variant> askPerson(DesktopService portal, std::string method,
                         std::function<GVariant*(const char* token)> arguments,
                         std::shared_ptr<GUnixFDList> files = {});

}  // namespace platform
