/*
 * Announces a change in two steps, first through willChange() and then to the subscribers of
 * objectWillChange().
 */
#include "Platform/Async/Published.hpp"

namespace platform {

ObservableObject::ObservableObject() = default;
ObservableObject::~ObservableObject() = default;

Publisher<Unit> ObservableObject::objectWillChange() const {
    return changes.publisher();
}

void ObservableObject::sendWillChange() {
    willChange();
    changes.send();
}

}  // namespace platform
