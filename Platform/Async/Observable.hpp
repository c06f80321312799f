#pragma once

#include <vector>

#include "Platform/Async/MainThread.hpp"

namespace platform {

class Observable;

// Something that is made from what it reads, such as a screen's part: it learns when any of it changes.
class Reader {
 public:
    Reader() = default;
    Reader(const Reader&) = delete;
    Reader& operator=(const Reader&) = delete;
    virtual ~Reader() { forgetAll(); }

    // Something that was read is about to change. Called once until the next reading.
    virtual void sourceChanged() = 0;

    void forgetAll();

    // While this lives, everything that is read is noted for the reader. Scopes nest; a null reader notes
    // nothing.
    class Scope {
     public:
        explicit Scope(Reader* reader);
        ~Scope();
        Scope(const Scope&) = delete;
        Scope& operator=(const Scope&) = delete;

     private:
        Reader* outer;
    };

 private:
    friend class Observable;
    std::vector<Observable*> sources;
};

// Something whose readers want to know of changes. Reading is noticed by itself; nobody declares it.
class Observable {
 public:
    Observable() = default;
    Observable(const Observable&) = delete;
    Observable& operator=(const Observable&) = delete;

    void wasRead() const {
        requireMainThread();
        if (currentReader) note(*currentReader);
    }
    void willChange();

 protected:
    ~Observable();

 private:
    friend class Reader;
    void note(Reader& reader) const;

    static Reader* currentReader;
    mutable std::vector<Reader*> readers;
};

}  // namespace platform
