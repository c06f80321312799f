#pragma once

#include "Platform/Async/Loaded.hpp"
#include "Platform/Device/Location.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Suggests addresses while somebody types one.
class AutoFillAddressViewModel : public ObservableObject {
 public:
    Loaded<std::vector<AddressSuggestion>> searchResults{this, [this] { return maps->complete(fragment); }};
    Published<bool> showSearchItems{this, false};

    void addressChanged(const std::string& address);
    // Tells only of an address that was found.
    void resolveAddress(const AddressSuggestion& suggestion,
                        const Closure<void(const PostalAddress&)>& completion);

 private:
    Injected<MapService> maps;
    std::string fragment;
    Task<> resolving;
};

// An address in the United States, with suggestions below the street.
struct AutoFillAddressView : Component<AutoFillAddressView> {
    Binding<std::string> address;
    Binding<std::string> addressContinued;
    Binding<std::string> city;
    Binding<std::string> state;
    Binding<std::string> zip;

    View body(Context& context) const;
};

}  // namespace corvane
