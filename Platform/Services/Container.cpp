/*
 * Hands out services by type and name, each made by its factory when first asked for. instance()
 * returns what the entry's weak pointer still reaches, or else has make() build it, and outside
 * the shared scope keeps a strong pointer until empty() lets go.
 */
#include "Platform/Services/Container.hpp"

#include <algorithm>

#include "Platform/Async/MainThread.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Values/TypeName.hpp"

namespace platform {

namespace {

std::string describe(const std::pair<std::type_index, std::string>& key) {
    std::string text = typeName(key.first);
    return key.second.empty() ? text : text + " named \"" + key.second + "\"";
}

}  // namespace

Container& container() {
    return process().part<Container>();
}

std::shared_ptr<void> Container::instance(const Key& key) {
    requireMainThread();
    auto found = entries.find(key);
    if (found == entries.end()) stopProcess(describe(key) + " could not be resolved: nobody registered it.");

    // The reference survives factories that register further services, since a map doesn't move
    // its elements.
    Entry& entry = found->second;
    if (auto existing = entry.instance.lock()) return existing;
    auto made = make(key, entry);
    entry.instance = made;
    if (entry.scope != Scope::shared) entry.kept = made;
    return made;
}

// With noexcept, a factory that throws ends the process, so no key is left behind in beingMade. If
// A needs B and B needs A, the message shows "A -> B -> A".
std::shared_ptr<void> Container::make(const Key& key, const Entry& entry) noexcept {
    if (auto start = std::ranges::find(beingMade, key); start != beingMade.end()) {
        std::string chain;
        for (; start != beingMade.end(); ++start) chain += describe(*start) + " -> ";
        stopProcess("Services need each other to be made: " + chain + describe(key));
    }
    beingMade.push_back(key);
    auto factory = entry.make;  // a copy, because a factory may register its own successor
    auto made = factory();
    beingMade.pop_back();
    return made;
}

void Container::empty(Scope scope) {
    // A service may ask for others while it ends, so none ends before the whole scope was let go.
    std::vector<std::shared_ptr<void>> ending;
    for (auto& [key, entry] : entries) {
        if (entry.scope != scope) continue;
        // The next request gets a new instance even while somebody still holds the old one.
        entry.instance.reset();
        ending.push_back(std::move(entry.kept));
    }
}

}  // namespace platform
