/*
 * Draws one reward as a capsule or a card and gives it the tap that its state allows. The body
 * settles two cases first, the loading shimmer and the empty choice, and leaves the rest to
 * content, which picks a layout from state and size. The selected reward lives in a binding that
 * is handed on to RewardSelectionView, so a choice made there reaches the pill without a callback.
 * A claim closes what is presented first and only then goes to the provider of RewardsService.
 */
#include "CorvaneSDK/Core/Components/Rewards/RewardPill.hpp"

#include "CorvaneSDK/Core/Components/Images/CorvaneAsyncImage.hpp"
#include "CorvaneSDK/Core/Components/Images/PreviewPicture.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Rewards/RewardSelectionView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/Shimmer.hpp"
#include "CorvaneSDK/Core/Services/RewardsService.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

namespace {

// Shared by the shimmer and the SELECT REWARD button, so the pill keeps its size when loading ends
// without a selection.
constexpr Size emptySize{180, 60};
constexpr double largeHeight = 87, pictureWidth = 120;

// The padding belongs to the placeholder bolt alone; a loaded picture fills the frame its caller
// sets.
View picture(const CorvaneReward& reward, double aroundBolt = 5) {
    const View bolt = image("poweredByCorvaneBolt").resizable().tinted().scaledToFit().padding(aroundBolt);
    return CorvaneAsyncImage{.url = reward.iconUrl, .placeholder = bolt};
}

View selectionButton() {
    return hstack({.spacing = 10},
                  {text("SELECT REWARD").font(CorvaneFont::h7), image("pencil-icon").tinted()})
        .frame(emptySize.width, emptySize.height)
        .overlay(capsule().stroke(CorvaneColor::onBackground, 2))
        .contentShape();
}

View placeholder() {
    return shimmeringOverlay(capsule().fill(CorvaneColor::surfaceDim))
        .frame(emptySize.width, emptySize.height)
        .clipShape(capsule())
        .overlay(capsule().stroke(CorvaneColor::onBackground, 2))
        .accessibilityLabel("Loading rewards");
}

// Icon, texts, and what can be done with it.
View row(const CorvaneReward& reward, RewardPillSize size, const View& trailing) {
    // With its padding the icon takes 38 + 2 * 5 = 48 points in a small pill and 42 + 2 * 7 = 56
    // otherwise.
    const bool isSmall = size == RewardPillSize::small;
    const double side = isSmall ? 38 : 42;
    return hstack(
        {.spacing = 0},
        {
            picture(reward).frame(side, side).clipShape(circle()).padding(isSmall ? 5 : 7),
            vstack({.alignment = HorizontalAlignment::leading, .spacing = isSmall ? 3.0 : 5.0},
                   {
                       text(reward.title).font(CorvaneFont::h6),
                       reward.descriptor.empty() ? View() : text(reward.descriptor).font(CorvaneFont::h7),
                   })
                .lineLimit(1)
                .minimumScale(0.7)
                .truncation(Truncation::tail),
            spacer(8),
            trailing,
        });
}

View large(const CorvaneReward& reward) {
    const View words = vstack({.alignment = HorizontalAlignment::leading, .spacing = 4},
                              {
                                  text(reward.title).font(CorvaneFont::pageTitle).lineLimit(2),
                                  reward.disclaimer ? text(*reward.disclaimer)
                                                          .font(CorvaneFont::caption)
                                                          .lineLimit(2)
                                                          .foregroundColor(CorvaneColor::onSurfaceVariant)
                                                    : View(),
                              })
                           .minimumScale(0.7)
                           .truncation(Truncation::tail)
                           .padding(Edge::horizontal, 12);
    // The picture area is 120 by 87, so a padding of 20 leaves the bolt 80 by 47. The spacer at
    // the end keeps picture and words at the leading edge when the pill is wide.
    return hstack({.spacing = 0},
                  {picture(reward, 20).frame(pictureWidth, largeHeight).clipShape(rectangle()), words,
                   spacer(0)})
        .frame({.height = largeHeight});
}

// The order of the tests matters. Redeeming comes before the size, so a large pill that can be
// claimed is still drawn as a row, because only the row has room for CLAIM. A large pill in the
// selecting state shows no pencil, though a tap on it still opens the choice.
View content(const RewardPill& pill) {
    using State = RewardPill::State;
    const auto& reward = pill.selectedReward();
    // Reached when displaying or redeeming without a reward; body handles the selecting state
    // before it calls content.
    if (!reward) return text("No reward available.").padding(10);
    const View claim = text("CLAIM").font(CorvaneFont::h8).fixedSize().padding(Edge::trailing, 22);
    const View change = image("pencil-icon").tinted().padding(Edge::trailing, 10);
    if (pill.state == State::redeeming) return row(*reward, pill.size, claim);
    if (pill.size == RewardPillSize::large) return large(*reward);
    return row(*reward, pill.size, pill.state == State::selecting ? change : View());
}

}  // namespace

View RewardPill::body(Context& context) const {
    const auto stack = context.environment<NavigationStack>();
    const auto isClaiming = context.state(false);
    const auto choose = [=, this] {
        stack->present(RewardSelectionView{.selectedReward = selectedReward, .rewards = availableRewards});
    };
    if (isLoading) return placeholder();
    // This button opens the sheet even when there is nothing to choose from, and the sheet then
    // says so. The filled pill below doesn't open it for an empty list.
    if (state == State::selecting && !selectedReward()) return button(selectionButton(), choose);

    const auto act = [=, this] {
        const auto provider = container().resolve<RewardsService>()->provider;
        const auto& reward = selectedReward();
        // Without a provider a tap does nothing, whether it would claim or choose. The flag
        // swallows further taps between the first one and the end of the dismissal, so one claim
        // isn't sent twice.
        if (!provider || !reward || isClaiming()) return;
        if (state == State::redeeming) {
            isClaiming = true;
            // The reward is copied into the callback, since the outer name is a reference to what
            // the binding holds and may have changed by the time the sheet is gone. The flag is
            // cleared before the provider is called, so the pill can be tapped again after that.
            stack->dismissPresented([=, reward = *reward] {
                isClaiming = false;
                provider->claimReward(reward);
            });
        } else if (!availableRewards.empty()) {
            choose();
        }
    };
    const auto shape = size == RewardPillSize::large ? roundedRectangle(8) : capsule();
    const View pill = content(*this)
                          .frame({.maxWidth = infinity})
                          .foregroundColor(corvaneForegroundColor(backgroundColor))
                          .background(backgroundColor)
                          .clipShape(shape)
                          .overlay(size == RewardPillSize::large
                                       ? shape.stroke(CorvaneColor::onSurfaceBorder.opacity(0.15), 1)
                                       : View());
    // A displaying pill is no button at all, so act is never run for it.
    return state == State::displaying ? pill : button(pill, act);
}

// --- Previews ---

namespace {

const Preview pills("Reward pills", [] {
    const CorvaneReward lemonade{.rewardId = "1",
                                 .title = "A jug of lemonade",
                                 .descriptor = "For the whole dugout",
                                 .iconUrl = previewPicture("lemonade"),
                                 .disclaimer = "Good for tonight."};
    const CorvaneReward longest{.rewardId = "2",
                                .title = "Two tickets for the last home game of the whole season",
                                .descriptor = "On the best seats that are left behind the dugout",
                                .iconUrl = "",
                                .disclaimer = "Not to be sold, exchanged, or given to the other team."};
    using enum RewardPill::State;
    using Size = RewardPillSize;
    // Leaves availableRewards empty, so a tap on a filled pill in these previews opens no sheet.
    const auto pill = [](const std::optional<CorvaneReward>& reward, Size size, RewardPill::State state,
                         const Color& ground = CorvaneColor::surface) {
        return RewardPill{.selectedReward = Binding<std::optional<CorvaneReward>>::constant(reward),
                          .backgroundColor = ground,
                          .size = size,
                          .state = state};
    };
    RewardPill waiting = pill({}, Size::regular, selecting);
    waiting.isLoading = true;
    return previewScreen({
                             pill(lemonade, Size::small, displaying),
                             pill(lemonade, Size::regular, redeeming),
                             pill(longest, Size::regular, redeeming, CorvaneColor::corvanePrimary),
                             pill(lemonade, Size::regular, selecting),
                             pill(lemonade, Size::large, displaying),
                             pill(longest, Size::large, selecting, CorvaneColor::surfaceDim),
                             pill({}, Size::small, displaying),
                             pill({}, Size::regular, selecting),
                             waiting,
                         })
        .environment(make<NavigationStack>());
});

}  // namespace

}  // namespace corvane
