/*
 * Looks up types and operations by name and checks variables against their declared types before
 * use. checkVariables starts at the top object; checkMembers and checkValue then call each other
 * down through nested inputs and lists. The path grows along the way, so a VariablesError names
 * the exact spot, such as "variables.ids[] is missing". The first mismatch ends the check.
 */
#include "GeneratedAPI/Runtime/Schema.hpp"

#include <algorithm>

#include "Platform/Values/Date.hpp"

namespace GraphSchema {

using namespace platform;

namespace {

bool fitsScalar(const JSON& value, std::string_view type) {
    if (type == "Int") return value.integer().has_value();
    if (type == "Float" || type == "float8") return value.kind() == JSON::Kind::number;
    if (type == "Boolean") return value.kind() == JSON::Kind::boolean;
    if (type == "numeric") return value.decimal().has_value();
    if (type == "jsonb") return true;
    if (type == "timestamptz" || type == "timestamp") return Date::parse(value.text()).has_value();
    // Any other scalar, such as uuid, has to be a string; its content is not examined.
    return value.kind() == JSON::Kind::string;
}

void checkMembers(const JSON& object, std::span<const Operation::Variable> members, const std::string& path);

void checkValue(const JSON& value, std::string_view type, const std::string& path) {
    // The mark is removed once null is ruled out, so the code below sees the bare type.
    if (type.ends_with('!')) {
        if (value.isNull()) throw VariablesError(path + " is missing");
        type.remove_suffix(1);
    }
    if (value.isNull()) return;
    if (type.starts_with('[')) {
        if (value.kind() != JSON::Kind::array) throw VariablesError(path + " is no list");
        // Cuts off the brackets: "[uuid!]" has 7 characters, substr(1, 5) leaves "uuid!", and each
        // element is checked against that.
        for (const JSON& element : value.elements())
            checkValue(element, type.substr(1, type.size() - 2), path + "[]");
        return;
    }
    // A name that findType does not know is taken for a scalar.
    const SchemaType* named = findType(type);
    if (!named) {
        if (!fitsScalar(value, type)) throw VariablesError(path + " is no " + std::string(type));
    } else if (named->kind != SchemaType::Kind::enumeration) {
        checkMembers(value, named->members, path);
    } else if (std::ranges::find(named->members, value.text(), &Operation::Variable::name) ==
               named->members.end()) {
        throw VariablesError(path + " is no case of " + std::string(type));
    }
}

void checkMembers(const JSON& object, std::span<const Operation::Variable> members, const std::string& path) {
    if (object.kind() != JSON::Kind::object) throw VariablesError(path + " is no object");
    for (const JSON::Member& member : object.members()) {
        if (std::ranges::find(members, member.name.text(), &Operation::Variable::name) == members.end()) {
            throw VariablesError(path + " has no member " + std::string(member.name.text()));
        }
    }
    // Goes by the declared members, not the given ones, so that a required member left out is
    // noticed as well.
    for (const auto& [name, type] : members) checkValue(object[name], type, path + "." + std::string(name));
}

}  // namespace

const SchemaType* findType(std::string_view name) {
    // The binary search relies on allTypes being sorted by name.
    const auto found = std::ranges::lower_bound(allTypes(), name, {}, &SchemaType::name);
    return found == allTypes().end() || found->name != name ? nullptr : &*found;
}

const Operation* findOperation(std::string_view name) {
    const auto found = std::ranges::find(allOperations(), name, &Operation::name);
    return found == allOperations().end() ? nullptr : *found;
}

void checkVariables(const Operation& operation, const JSON& variables) {
    // Null counts as an empty object, which passes unless a variable is required.
    checkMembers(variables.isNull() ? JSON::object({}) : variables, operation.variables, "variables");
}

}  // namespace GraphSchema
