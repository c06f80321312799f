/*
 * Previews both pickers, which are templates and have their code in the header. One state feeds
 * the strip, the grid and the cards, so a tap in either picker recolours the option in both.
 */
#include "CorvaneSDK/Core/Components/Controls/OptionPickers.hpp"

#include <string>

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

namespace {
struct PickersPreview : Component<PickersPreview> {
    View body(Context& context) const {
        std::vector<std::string> options{"Golf", "Table tennis", "Darts", "Home run derby", "Chess", "Pool"};
        // The pickers bind to an optional, where nullopt stands for no choice; here the second
        // option is chosen at first.
        auto selected = context.state(std::optional(options[1]));
        auto card = [selected](const std::string& option) {
            // An empty selection equals no option, so the cards then have the surface colours.
            bool chosen = selected() == option;
            return text(option)
                .font(CorvaneFont::h7)
                .padding(12)
                .frame({.maxWidth = infinity})
                .foregroundColor(chosen ? CorvaneColor::onCorvanePrimary : CorvaneColor::onSurface)
                .background(capsule().fill(chosen ? CorvaneColor::corvanePrimary : CorvaneColor::surface));
        };
        // Neither picker is told to allow deselection, so another tap on the chosen option keeps
        // it.
        return vstack(
            {.spacing = 40},
            {
                HorizontalPicker<std::string>{.options = options, .selected = selected, .content = card},
                VerticalGridPicker<std::string>{.options = options,
                                                .columns = {2, GridColumn::flexible()},
                                                .contentInset = 12,
                                                .selected = selected,
                                                .content = card},
            });
    }
};
}  // namespace

static const Preview optionPickers("Option pickers", [] { return previewScreen({PickersPreview{}}); });

}  // namespace corvane
