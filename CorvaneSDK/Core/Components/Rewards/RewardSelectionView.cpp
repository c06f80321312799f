/*
 * Lets the player pick a reward from a carousel of cards, and also draws a smaller card for use
 * elsewhere. The sheet keeps no choice of its own: each card gets the same binding, writes its
 * reward there on a tap and compares itself with it to look selected. DONE and the close button
 * therefore differ only in the event they track, and neither confirms nor undoes a choice. Both
 * kinds of card draw their picture with banner.
 */
#include "CorvaneSDK/Core/Components/Rewards/RewardSelectionView.hpp"

#include "CorvaneSDK/Core/Components/Controls/Carousel.hpp"
#include "CorvaneSDK/Core/Components/Images/CorvaneAsyncImage.hpp"
#include "CorvaneSDK/Core/Components/Images/PreviewPicture.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Strings.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

namespace {

// The width is left to the parent, from 0 upwards, while the height is fixed. A picture that
// doesn't fit those proportions is cut off at the frame and doesn't spill over the texts.
View banner(const CorvaneReward& reward, double height) {
    View glow = linearGradient({CorvaneColor::corvanePrimary.opacity(0.2), CorvaneColor::corvanePrimary});
    return CorvaneAsyncImage{.url = reward.bannerIconUrl, .placeholder = glow}
        .frame({.minWidth = 0, .maxWidth = infinity})
        .frame({.height = height})
        .clipped();
}

// Says whether its reward is chosen.
View choice(bool isSelected) {
    // Selected and unselected swap fill and border: the chosen one is a filled capsule without an
    // outline, the other an outline without a fill.
    const Color color = isSelected ? CorvaneColor::onBackground : CorvaneColor::onSurface;
    return hstack(
               {
                   text(isSelected ? "Reward Selected!" : "Select this reward").font(CorvaneFont::h7),
                   spacer(),
                   image(isSelected ? "checkMarkGreen" : "checkCircleUnselected").resizable().frame(20, 20),
               })
        .padding(Insets(10, 20, 10, 10))
        .foregroundColor(color)
        .background(capsule().fill(isSelected ? Color(CorvaneColor::background) : Color::clear))
        .overlay(capsule().strokeBorder(isSelected ? Color::clear : Color(CorvaneColor::onSurface)));
}

// The whole card is the tap target, not just the line at its foot. A tap replaces the choice with
// this reward, and a second tap writes the same one again, so a choice can be changed here but not
// cleared.
struct RewardCard : Component<RewardCard> {
    CorvaneReward reward;
    Binding<std::optional<CorvaneReward>> selectedReward;

    View body(Context&) const {
        const double bannerHeight = isSmallDevice() ? 160 : 240;
        // One shape serves for clipping and for taps, so the corners that are cut away don't react
        // either.
        const auto outline = roundedRectangle(16);
        return vstack({.spacing = 16},
                      {
                          banner(reward, bannerHeight),
                          text(uppercased(reward.title))
                              .font(CorvaneFont::h2)
                              .lineLimit(2)
                              .minimumScale(0.6)
                              .padding(Edge::horizontal, 10),
                          text(reward.descriptor)
                              .font(CorvaneFont::h5)
                              .lineLimit(3)
                              .minimumScale(0.6)
                              .padding(Edge::horizontal, 10),
                          choice(selectedReward() == reward)
                              .padding(Edge::horizontal, 10)
                              .padding(Edge::bottom, 15),
                      })
            .textAlignment(TextAlignment::center)
            .foregroundColor(CorvaneColor::onSurface)
            .background(View(CorvaneColor::surface))
            .clipShape(outline)
            .contentShape(outline)
            .onTap([this] { selectedReward = reward; });
    }
};

View noRewards() {
    return hstack({image("cancelled_icon").resizable().scaledToFit().frame(21, 21),
                   text("NO PROMO AVAILABLE").font(CorvaneFont::h6)})
        .frame({.width = 250})
        .frame({.minHeight = 0, .maxHeight = 410})
        .layoutPriority(1)
        .foregroundColor(CorvaneColor::onSurface)
        .background(roundedRectangle(16).fill(CorvaneColor::surface));
}

}  // namespace

View RewardSelectionView::body(Context& context) const {
    auto dismiss = context.environment<DismissAction>();
    // Makes the action for a button from the name of its event. The inner lambda copies the name,
    // because the action runs long after the argument is gone. The event is tracked before the
    // sheet is dismissed.
    auto leave = [=](const std::string& event) {
        return [=] {
            container().resolve<AnalyticsService>()->trackEvent(event);
            dismiss();
        };
    };
    // Built even for an empty list, but then noRewards takes its place in the column below.
    View cards =
        SnappyHStack<CorvaneReward>{.contentInset = 60,
                                    .spacing = 15,
                                    .options = rewards,
                                    .content = [this](const CorvaneReward& reward) {
                                        return RewardCard{.reward = reward, .selectedReward = selectedReward};
                                    }};
    // May be empty, as nothing is preselected here. The disclaimer under the cards belongs to this
    // reward and not to the card in the middle of the carousel, so scrolling alone doesn't change
    // it.
    const auto& selected = selectedReward();
    View content = vstack({.spacing = 20}, {
                                               spacer(),
                                               rewards.empty() ? noRewards() : cards,
                                               spacer(),
                                               text(selected ? selected->disclaimer.value_or("") : "")
                                                   .font(CorvaneFont::h7)
                                                   .textAlignment(TextAlignment::center)
                                                   .padding(Edge::horizontal),
                                               button("DONE", leave("SYW_SelectPayoutDone"))
                                                   .buttonStyle(CorvaneButtonStyle::primary)
                                                   .padding(Edge::horizontal),
                                           });
    return CorvaneNavigationView{.leading = NavCloseButton{.action = leave("SYW_SelectPayoutClosed")},
                                 .title = NavText{.text = "SELECT REWARD"},
                                 .content = content}
        .apply(onScreenGround)
        .onAppear([] { container().resolve<AnalyticsService>()->trackScreen("SYW_SelectPayout"); });
}

// Has no tap of its own and only draws isSelected as a border; the owner adds the tap and keeps
// the choice.
View RewardCardMinimalist::body(Context&) const {
    const auto outline = roundedRectangle(cornerRadius);
    // A missing address and an empty one count the same: the card then has no banner, where the
    // large card would show its gradient.
    const bool hasBanner = !reward.bannerIconUrl.value_or("").empty();
    auto line = [](const std::string& words) {
        return text(words).font(CorvaneFont::caption).lineLimit(2).minimumScale(0.6);
    };
    // The banner and its padding of 8 above and below take exactly half of the card: at a height
    // of 180 it is 180 / 2 - 16 = 74, and 74 + 16 = 90. The spacer takes up what the texts leave
    // and pushes the disclaimer to the bottom edge. A cardHeight of 32 or less would leave the
    // banner no height.
    return vstack({.spacing = 0},
                  {
                      hasBanner ? banner(reward, cardHeight / 2 - 16).clipShape(outline).padding(8) : View(),
                      text(capitalized(reward.title))
                          .font(CorvaneFont::H4(Weight::medium))
                          .lineLimit(1)
                          .minimumScale(0.5)
                          .padding(Edge::vertical, 8),
                      line(reward.descriptor),
                      spacer(0),
                      reward.disclaimer ? line(*reward.disclaimer)
                                              .foregroundColor(CorvaneColor::onSurfaceVariant)
                                              .padding(Edge::bottom, 12)
                                        : View(),
                  })
        .textAlignment(TextAlignment::center)
        .padding(Edge::horizontal, 8)
        .frame({.maxWidth = infinity})
        .frame({.height = cardHeight})
        .foregroundColor(CorvaneColor::onSurface)
        .background(outline.fill(CorvaneColor::surface))
        .overlay(isSelected ? outline.strokeBorder(CorvaneColor::corvanePrimary, 2) : View());
}

// --- Previews ---

static std::vector<CorvaneReward> examples() {
    // The second reward has neither banner nor disclaimer, so the previews cover both optional
    // parts present and absent.
    return {{.rewardId = "1",
             .title = "Two free innings",
             .descriptor = "Play on without a fee.",
             .iconUrl = "",
             .bannerIconUrl = previewPicture("ball"),
             .disclaimer = "Good for 30 days."},
            {.rewardId = "2",
             .title = "A cap with your name",
             .descriptor = "Sent home, wherever home is, as soon as the season is over.",
             .iconUrl = ""}};
}
static View preview(const std::vector<CorvaneReward>& rewards) {
    // The test comes first because front() on an empty vector is undefined, and the second preview
    // passes one.
    const auto chosen = rewards.empty() ? std::nullopt : std::optional(rewards.front());
    return RewardSelectionView{.selectedReward = Binding<std::optional<CorvaneReward>>::constant(chosen),
                               .rewards = rewards};
}
static const Preview some("Select reward", [] { return preview(examples()); });
static const Preview none("Select reward, none there", [] { return preview({}); });
static const Preview small("Small reward cards", [] {
    auto card = [](const CorvaneReward& reward, bool isSelected) {
        return RewardCardMinimalist{
            .reward = reward, .isSelected = isSelected, .cardHeight = 180, .cornerRadius = 16};
    };
    // Each call of examples() makes a new vector that lives until the end of this statement; the
    // cards hold copies of their rewards, so they outlast it.
    return previewScreen({card(examples()[0], true), card(examples()[1], false)});
});

}  // namespace corvane
