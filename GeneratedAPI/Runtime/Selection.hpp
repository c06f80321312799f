#pragma once

#include <cstdint>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>

#include "Platform/Values/JSON.hpp"

namespace GraphSchema {

using platform::JSON;

// What a document selects from one object, fragments included.
struct Selection {
    enum class Kind : uint8_t {
        text,
        integer,
        real,
        boolean,
        decimal,
        date,
        json,
        geography,
        enumeration,
        object,
    };
    struct Field {
        std::string_view key;   // in the answer: the alias, if there is one
        std::string_view name;  // in the schema
        Kind kind;
        bool required;
        bool list;
        bool elementRequired;
        const Selection* object = nullptr;
    };

    std::string_view typeName;      // empty where the document doesn't ask for it
    std::span<const Field> fields;  // ascending by key
};

struct Fragment {
    std::string_view name;
    std::string_view text;
};

// An answer that lacks a required value or holds one of the wrong kind; the path leads to it.
struct AnswerError : std::runtime_error {
    AnswerError(std::string path, const std::string& reason)
        : std::runtime_error(path + ": " + reason), path(std::move(path)) {}

    std::string path;  // "matchup[3].creator.id"
};

// Throws AnswerError unless views can read everything that is selected. An amount that is no number is no
// error: it reads as 0 and leaves a line in the log.
void check(const JSON& answer, const Selection&);

// Whether views read the same in both, however the backend has written it: 12.5 or "12.50", in this time zone or that.
bool readsTheSame(const JSON& left, const JSON& right, const Selection&);

// What a backend answers when it holds `entity`: only what is selected, with the type names; what is missing
// is null. Members may stand under the schema's names or, where a document renames them, under the alias.
JSON select(const JSON& entity, const Selection&);

}  // namespace GraphSchema
