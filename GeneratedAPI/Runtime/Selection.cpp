/*
 * Walks JSON values side by side with a Selection, calling itself again for each nested object.
 * `check` carries a chain of places down with it, so that the first value a view couldn't read is
 * reported with its path. `readsTheSame` compares two answers by what their fields mean, and
 * `select` builds an answer from a fuller entity. Null and missing count as the same throughout,
 * and members that aren't selected play no part in checking or comparing.
 */
#include "GeneratedAPI/Runtime/Selection.hpp"

#include <algorithm>

#include "GeneratedAPI/Runtime/Scalars.hpp"
#include "Platform/Services/Log.hpp"

namespace GraphSchema {

using namespace platform;

namespace {

// Where in the answer a check is. Lives on the stack, so a path costs nothing until there is something to
// tell.
struct Place {
    // Points into the caller's stack frame, so a Place must not outlive the call it was made for.
    const Place* parent = nullptr;
    // Empty for an element of a list, which goes by `index` instead.
    std::string_view key;
    size_t index = 0;

    // Builds the text from the root down: "matchup", then index 3, then "creator" gives
    // "matchup[3].creator". The root itself adds nothing, so the first key gets no dot before it.
    std::string path() const {
        if (!parent) return "";
        std::string text = parent->path();
        if (key.empty()) return text + "[" + std::to_string(index) + "]";
        if (!text.empty()) text += ".";
        return text.append(key);
    }
};

[[noreturn]] void fail(const Place& place, const std::string& reason) {
    throw AnswerError(place.path(), reason);
}

// Declared ahead because checkValue and checkObject call each other, once for each level of
// nesting.
void checkObject(const JSON& object, const Selection& selection, const Place& place);

// Expects a value that isn't null; checkField deals with null first. The tests match what the
// readers in View.hpp convert, since those fall back to 0, false or an empty value without a word.
bool isReadable(const JSON& value, Selection::Kind kind) {
    using Kind = Selection::Kind;
    switch (kind) {
        case Kind::text:
            return value.kind() == JSON::Kind::string || value.kind() == JSON::Kind::number;
        case Kind::integer:
            return value.integer().has_value();
        case Kind::real:
            return value.kind() == JSON::Kind::number;
        case Kind::boolean:
            return value.kind() == JSON::Kind::boolean;
        case Kind::decimal:
            return value.decimal().has_value();
        case Kind::date:
            return value.kind() == JSON::Kind::string && Date::parse(value.text());
        case Kind::json:
            return value.kind() == JSON::Kind::object || value.kind() == JSON::Kind::array;
        case Kind::geography:
            return Geography::fromJSON(value).has_value();
        case Kind::enumeration:
            // Any text passes, even one without a case in this program: SchemaEnumValue keeps it
            // as it came.
            return value.kind() == JSON::Kind::string;
        case Kind::object:
            return value.kind() == JSON::Kind::object;
    }
    return false;
}

void checkValue(const JSON& value, const Selection::Field& field, const Place& place) {
    if (!isReadable(value, field.kind)) {
        // Only a decimal gets past this line; its reader gives 0, so one bad amount doesn't cost
        // the whole answer.
        if (field.kind != Selection::Kind::decimal) fail(place, "has a value of the wrong kind");
        logError("The backend sent an amount that is no number: " + place.path(), "GraphQL");
    }
    if (field.object) checkObject(value, *field.object, place);
}

// Null is settled before the list test, so an optional list may be null. An empty list passes even
// where the field is required.
void checkField(const JSON& value, const Selection::Field& field, const Place& place) {
    if (value.isNull()) {
        if (field.required) fail(place, "is missing");
    } else if (!field.list) {
        checkValue(value, field, place);
    } else {
        if (value.kind() != JSON::Kind::array) fail(place, "is no list");
        size_t index = 0;
        for (const JSON& element : value.elements()) {
            const Place elementPlace{&place, {}, index++};
            if (!element.isNull()) {
                checkValue(element, field, elementPlace);
            } else if (field.elementRequired) {
                fail(elementPlace, "is missing");
            }
        }
    }
}

// Members and fields both stand in ascending order, so one pass over both finds everything.
void checkObject(const JSON& object, const Selection& selection, const Place& place) {
    // Stands in for missing members, so that checkField can take them by reference like those that
    // are there.
    static const JSON null;
    auto member = object.members().begin();
    const auto end = object.members().end();
    for (const Selection::Field& field : selection.fields) {
        while (member != end && member->name.text() < field.key) ++member;
        // The member isn't stepped over after a match; the next, greater key does that. With
        // members a, c and fields b, c, field b skips a, stops at c and counts as missing, then c
        // matches.
        const bool found = member != end && member->name.text() == field.key;
        checkField(found ? member->value : null, field, {&place, field.key});
    }
}

// Compares two values, or two elements of a list, after the conversion that a view would make. An
// amount that can't be read counts as 0 here too, so it equals a real 0.
bool isSameValue(const JSON& left, const JSON& right, const Selection::Field& field) {
    if (left.isNull() || right.isNull()) return left.isNull() && right.isNull();
    switch (field.kind) {
        case Selection::Kind::text:
            return left.text() == right.text();
        case Selection::Kind::decimal:
            return left.decimal().value_or(0) == right.decimal().value_or(0);
        case Selection::Kind::date:
            return Date::parse(left.text()) == Date::parse(right.text());
        case Selection::Kind::geography:
            return Geography::fromJSON(left) == Geography::fromJSON(right);
        case Selection::Kind::object:
            return readsTheSame(left, right, *field.object);
        default:
            return left == right;
    }
}

// Only objects are cut down to their selection; other values, json included, are passed on whole.
// Null elements stay in a list, so the others keep their positions.
JSON selectValue(const JSON& value, const Selection::Field& field) {
    if (!field.object || value.isNull()) return value;
    if (!field.list) return select(value, *field.object);
    std::vector<JSON> elements;
    for (const JSON& element : value.elements()) {
        elements.push_back(element.isNull() ? element : select(element, *field.object));
    }
    return JSON::array(std::move(elements));
}

}  // namespace

void check(const JSON& answer, const Selection& selection) {
    // The root has an empty path, so the error names "data" in its place.
    if (answer.kind() != JSON::Kind::object) throw AnswerError("data", "is no object");
    checkObject(answer, selection, Place());
}

bool readsTheSame(const JSON& left, const JSON& right, const Selection& selection) {
    return std::ranges::all_of(selection.fields, [&](const Selection::Field& field) {
        const JSON &one = left[field.key], &other = right[field.key];
        if (!field.list) return isSameValue(one, other, field);
        const auto isSame = [&](const JSON& a, const JSON& b) { return isSameValue(a, b, field); };
        // Lists must agree in length and order. The null test comes first because a null list and
        // an empty one differ to a view that reads an optional list.
        return one.isNull() == other.isNull() && std::ranges::equal(one.elements(), other.elements(), isSame);
    });
}

JSON select(const JSON& entity, const Selection& selection) {
    std::vector<JSON::Field> members;
    members.reserve(selection.fields.size() + 1);
    // The name comes from the selection, not from the entity, which needn't hold one.
    if (!selection.typeName.empty()) members.emplace_back("__typename", selection.typeName);
    for (const Selection::Field& field : selection.fields) {
        const JSON* value = entity.find(field.key);
        // A member under the alias wins, even when it is null; only without one is the schema's
        // name tried. Where `creator` is selected as `owner`, an entity with just `creator` still
        // answers under `owner`.
        members.emplace_back(field.key, selectValue(value ? *value : entity[field.name], field));
    }
    return JSON::object(std::move(members));
}

}  // namespace GraphSchema
