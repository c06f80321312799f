#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Components/Controls/CheckBox.hpp"
#include "CorvaneSDK/Core/Components/Controls/DecimalTextField.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "Platform/Async/Loaded.hpp"

namespace corvane {

// Which sports and stakes a player wants to see contests of.
class FilterSheetViewModel : public ObservableObject {
 public:
    void init();

    // One for each sport that can be played on, with its id.
    Loaded<std::vector<CheckBoxGridOption>> filterOptions{this, [this] { return fetchOptions(); }};
    Published<std::vector<CheckBoxGridOption>> selectedFilterOptions{this};
    Published<Decimal> filterByAmountMin{this}, filterByAmountMax{this};

    void resetFilters();
    // Repairs what can't be a range. There is none as long as nobody has narrowed it: contests that are played for a
    // reward have no amount, and would be gone.
    std::optional<DecimalRange> amountRange();

 private:
    Async<std::vector<CheckBoxGridOption>> fetchOptions();

    DecimalRange allAmounts;  // as they were when the fields last showed them

    Injected<AuthenticationService> auth;
    Injected<ConfigurationService> configuration;
    Injected<GraphQLAPI> api;
};

}  // namespace corvane
