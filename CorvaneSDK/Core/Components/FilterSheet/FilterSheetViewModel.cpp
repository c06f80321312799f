/*
 * Fetches the sports that can be chosen and keeps the two amounts. resetFilters copies the
 * configured bounds into the fields and into allAmounts together, since amountRange compares the
 * two to tell whether anybody has narrowed the range. init fills the fields before it starts the
 * load, so they don't wait for the sports.
 */
#include "CorvaneSDK/Core/Components/FilterSheet/FilterSheetViewModel.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/SportsRequests.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"

namespace corvane {

void FilterSheetViewModel::init() {
    filterOptions.onFailure(LoggedFailure{.log = "Failed to load active sports: ",
                                          .player = "The sports couldn't be loaded. Please try again."});
    resetFilters();
    filterOptions.load();
}

Async<std::vector<CheckBoxGridOption>> FilterSheetViewModel::fetchOptions() {
    const auto sports = co_await fetchActiveSports(api, auth->tenantId.value().value_or(""));
    std::vector<CheckBoxGridOption> options;
    for (const Sport& sport : sports) options.push_back({.id = sport.id, .title = sport.name});
    co_return options;
}

void FilterSheetViewModel::resetFilters() {
    allAmounts = {configuration->minContestAmount(), configuration->maxContestAmount()};
    filterByAmountMin = allAmounts.lower;
    filterByAmountMax = allAmounts.upper;
    selectedFilterOptions = {};
}

std::optional<DecimalRange> FilterSheetViewModel::amountRange() {
    if (filterByAmountMin() == allAmounts.lower && filterByAmountMax() == allAmounts.upper)
        return std::nullopt;
    // The order counts: a narrowed range of 0 to 0 becomes 1 to 0 here and 1 to 2 on the next
    // line.
    if (filterByAmountMin() <= Decimal(0)) filterByAmountMin = 1;
    if (filterByAmountMin() >= filterByAmountMax()) filterByAmountMax = filterByAmountMin() + 1;
    return DecimalRange{filterByAmountMin(), filterByAmountMax()};
}

}  // namespace corvane
