/*
 * Links readers and what they read in both directions: a read inside a Scope enters each in the
 * other's list, and when either goes, it is taken out of the other's.
 */
#include "Platform/Async/Observable.hpp"

#include <algorithm>
#include <utility>

namespace platform {

Reader* Observable::currentReader = nullptr;

Reader::Scope::Scope(Reader* reader) : outer(std::exchange(Observable::currentReader, reader)) {}
Reader::Scope::~Scope() {
    Observable::currentReader = outer;
}

void Reader::forgetAll() {
    for (Observable* source : std::exchange(sources, {})) std::erase(source->readers, this);
}

Observable::~Observable() {
    for (Reader* reader : readers) std::erase(reader->sources, this);
}

void Observable::note(Reader& reader) const {
    // The same object is usually read several times in a row.
    if (!readers.empty() && readers.back() == &reader) return;
    if (std::ranges::find(readers, &reader) != readers.end()) return;
    readers.push_back(&reader);
    reader.sources.push_back(const_cast<Observable*>(this));
}

void Observable::willChange() {
    requireMainThread();
    if (readers.empty()) return;
    // Walks a copy, since forgetAll() and the readers themselves change the list meanwhile.
    for (Reader* reader : std::vector(readers)) {
        // Telling one reader may end another.
        if (std::ranges::find(readers, reader) == readers.end()) continue;
        // Unlinked before it is told, so that anything read again inside sourceChanged() is linked
        // anew.
        reader->forgetAll();
        reader->sourceChanged();
    }
}

}  // namespace platform
