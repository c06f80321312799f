/*
 * Shows a sheet on which sports and a range of amounts are chosen as filters. The controls work on
 * the view model, and the caller hears of the choices only through selectedFilters, when DONE or
 * CLEAR ALL is tapped. Both buttons report first and then dismiss the sheet. A caller can hand in
 * a model; otherwise the sheet uses one that its context owns.
 */
#include "CorvaneSDK/Core/Components/FilterSheet/FilterSheetView.hpp"

#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/UI/Keyboard.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<FilterSheetViewModel>;

View section(const char* title, const View& content) {
    return vstack({.alignment = HorizontalAlignment::leading, .spacing = 20},
                  {text(title).font(CorvaneFont::h6), content});
}

View sports(const Model& model) {
    // The grid gets the options as a value, read when the content is made, but the selection as
    // the model's own state, so that ticks land there. There is no margin because the sheet pads
    // all its choices already.
    return LoadedView{.of = model->filterOptions, .margin = 0, .content = [=] {
                          return CheckBoxGridView{.options = model->filterOptions(),
                                                  .selectedOptions = model->selectedFilterOptions};
                      }};
}

// Both fields are bound straight to the model, so RESET has only to change the model for them to
// follow. It leaves the sheet open and reports nothing to the caller.
View amounts(const Model& model) {
    const auto field = [](const Binding<Decimal>& amount, const char* name) {
        return DecimalTextField{.amount = amount,
                                .format = DecimalTextFieldFormat::moneyNoCents,
                                .style = DecimalTextFieldStyle::small}
            .accessibilityIdentifier(name);
    };
    return hstack({.spacing = 17},
                  {
                      field(model->filterByAmountMin, "from"),
                      text("to").font(CorvaneFont::h7),
                      field(model->filterByAmountMax, "to"),
                      spacer(),
                      button("RESET",
                             [=] {
                                 // Typing ends before the reset, so that a field which finishes
                                 // its editing can't put its amount back afterwards.
                                 keyboard().dismiss();
                                 model->resetFilters();
                             })
                          .buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onBackground))
                          .fixedSize(),
                  });
}

}  // namespace

View FilterSheetView::body(Context& context) const {
    const Model model = viewModel ? viewModel : context.owned<FilterSheetViewModel>();
    const auto dismiss = context.environment<DismissAction>();
    const auto done = [=, this] {
        keyboard().dismiss();  // a field that was only tapped has its amount again
        // The choices are read from the model here, on the tap, so they include what the fields
        // wrote when the keyboard went away.
        selectedFilters(model->selectedFilterOptions(), model->amountRange());
        dismiss();
    };
    // Reports an empty selection and an empty range directly, without asking the model, so a
    // half-typed amount doesn't matter here.
    const auto clear = [=, this] {
        selectedFilters({}, {});
        dismiss();
    };
    const View choices = vstack({.alignment = HorizontalAlignment::leading, .spacing = 38},
                                {
                                    section("Filter by Sport:", sports(model)),
                                    section("Filter by Amount:", amounts(model)),
                                })
                             .padding(30);
    const View answers =
        vstack({.spacing = 25},
               {
                   button("DONE", done).buttonStyle(CorvaneButtonStyle::primary),
                   button("CLEAR ALL", clear)
                       .buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onBackground)),
               })
            .padding(30);
    // Only the choices scroll. They take all the height that is left, which keeps the two answers
    // in view at the bottom.
    return vstack({.spacing = 0}, {scrollView(choices).frame({.maxHeight = infinity}), answers})
        .apply(onScreenGround);
}

// --- Previews ---

static View preview(const std::function<void(FilterSheetViewModel&)>& arrange) {
    auto model = make<FilterSheetViewModel>();
    // Loading is stopped before the preview arranges the model, so that a late result can't
    // replace what was set.
    model->filterOptions.stop();
    arrange(*model);
    return FilterSheetView{.selectedFilters = {}, .viewModel = model};
}
static const Preview chosen("Filter sheet", [] {
    return preview([](FilterSheetViewModel& model) {
        const auto option = [](const char* name) { return CheckBoxGridOption{.id = name, .title = name}; };
        model.filterOptions = {option("Baseball"),          option("Golf"),       option("Hockey"),
                               option("American football"), option("Basketball"), option("Soccer")};
        // The same names give the same ids and titles as in the list above, so these two show up
        // as ticked.
        model.selectedFilterOptions = {option("Golf"), option("American football")};
        model.filterByAmountMax = 12'500;
    });
});
static const Preview failed("Filter sheet, failed", [] {
    return preview([](FilterSheetViewModel& model) {
        // Only the message is set and the list is left alone, which brings up the failed state in
        // place of the grid.
        model.filterOptions.errorMessage = "The sports couldn't be loaded. Please try again.";
    });
});

}  // namespace corvane
