/*
 * Answers address lookups from a short list in memory: complete() turns typed text into
 * suggestions, and search() turns a chosen suggestion back into places by its title.
 */
#pragma once

#include <string>
#include <vector>

#include "Platform/Device/Location.hpp"

namespace standin {

using namespace platform;

// Knows a few addresses, for those who type one.
class AddressBook : public MapService {
 public:
    // Must not become empty, since reverseGeocode() takes the first one wherever the location is.
    std::vector<PostalAddress> addresses{
        {.street = "12 Home Plate Lane", .city = "Springfield", .state = "IL", .postalCode = "62701"},
        {.street = "120 Dugout Avenue", .city = "Portland", .state = "OR", .postalCode = "97201"},
        {.street = "34 Bleacher Street", .city = "Albany", .state = "NY", .postalCode = "12207"},
        {.street = "345 Mound Road", .city = "Austin", .state = "TX", .postalCode = "78701"},
    };

    Async<std::vector<Placemark>> reverseGeocode(Location) override {
        co_return std::vector{Placemark{addresses.front()}};
    }
    // Matches the start of the street, case included: "34" finds both 34 Bleacher Street and 345
    // Mound Road.
    Async<std::vector<AddressSuggestion>> complete(std::string queryFragment) override {
        std::vector<AddressSuggestion> fitting;
        for (const PostalAddress& address : addresses)
            if (address.street.starts_with(queryFragment))
                fitting.push_back({address.street, address.city + ", " + address.state});
        co_return fitting;
    }
    // Compares the whole title, which complete() has filled with the street; the city plays no
    // part.
    Async<std::vector<Placemark>> search(AddressSuggestion suggestion) override {
        std::vector<Placemark> places;
        for (const PostalAddress& address : addresses)
            if (address.street == suggestion.title) places.push_back({address});
        co_return places;
    }
};

}  // namespace standin
