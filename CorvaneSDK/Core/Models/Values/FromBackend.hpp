#pragma once

#include <optional>
#include <string>
#include <vector>

#include "GeneratedAPI/Runtime/SchemaEnumValue.hpp"
#include "Platform/Values/Decimal.hpp"
#include "Platform/Values/Enumeration.hpp"

// What the mappers of backend data share. They never fail: what is null or unheard of becomes a default.
namespace corvane {

using namespace platform;

// The backend's own text for the value, also when this program doesn't know it.
template <class Schema>
std::string rawText(const std::optional<GraphSchema::SchemaEnumValue<Schema>>& value) {
    return value ? value->rawValue() : "";
}

// The model's case for a value of the backend, or `unknown`.
template <Enumeration E>
E known(std::string_view text) {
    if constexpr (ReceivedEnumeration<E>) {
        return fromReceivedValue<E>(text);
    } else {
        return fromRawValue<E>(text).value_or(E::unknown);
    }
}
template <Enumeration E, class Schema>
E known(const GraphSchema::SchemaEnumValue<Schema>& value) {
    return known<E>(value.rawValue());
}

inline std::optional<int64_t> wholeNumber(const std::optional<Decimal>& number) {
    if (!number) return std::nullopt;
    return number->toInteger();
}

// mapped(game.categories(), [](const auto& category) { return category.categoryName(); })
template <class List, class Map>
auto mapped(const List& elements, Map map) {
    std::vector<std::decay_t<decltype(map(elements.front()))>> results;
    results.reserve(elements.size());
    for (const auto& element : elements) results.push_back(map(element));
    return results;
}

// The elements that aren't null, of a list that may be null itself.
template <class T>
std::vector<T> present(const std::optional<std::vector<std::optional<T>>>& list) {
    std::vector<T> elements;
    if (!list) return elements;
    for (const std::optional<T>& element : *list)
        if (element) elements.push_back(*element);
    return elements;
}

// models<Team>(fragments) and model<Team>(fragment, which may be null)
template <class Model, class List>
std::vector<Model> models(const List& fragments) {
    return mapped(fragments, [](const auto& fragment) { return Model::from(fragment); });
}
template <class Model, class Fragment>
std::optional<Model> model(const std::optional<Fragment>& fragment) {
    if (!fragment) return std::nullopt;
    return Model::from(*fragment);
}

}  // namespace corvane
