/*
 * Draws the shelf of rewards as a full screen of its own and opens it in a window over the game.
 * viewRewards closes the competitions' window, fills the view with the shop's current rewards and
 * hands it an action that closes the new window again. The view itself holds no state and only
 * lays out what it was given.
 */
#include "Programs/Neighbourhood/GiftShop.hpp"

#include "CorvaneSDK/Core/Components/Images/CorvaneAsyncImage.hpp"
#include "Platform/UI/Preview.hpp"
#include "Platform/UI/UI.hpp"
#include "app/GameCard.hpp"
#include "app/GameFonts.hpp"

using namespace platform;
using namespace diamondel;

namespace {

// What lies on the shelf, for whoever wins it.
struct GiftShopView : Component<GiftShopView> {
    // A copy made when the window opens, so the view doesn't depend on the shop afterwards.
    std::vector<corvane::CorvaneReward> rewards;
    Action close;

    View body(Context&) const {
        // The picture keeps its 64 by 64 frame whatever its own size is, and the texts take the
        // rest of the width, which keeps the rows aligned with each other.
        const auto row = [](const corvane::CorvaneReward& reward) {
            return hstack({.spacing = 14},
                          {
                              corvane::CorvaneAsyncImage{.url = reward.iconUrl}.frame(64, 64).clipShape(
                                  roundedRectangle(10)),
                              vstack({.alignment = HorizontalAlignment::leading, .spacing = 4},
                                     {
                                         text(reward.title).font(marvinRound(17)),
                                         text(reward.descriptor)
                                             .font({.size = 14})
                                             .foregroundColor(Color::white.opacity(0.75)),
                                     })
                                  .frame({.maxWidth = infinity, .alignment = Alignment::leading}),
                          })
                .padding(14)
                .apply(gameCard);
        };
        return vstack({.spacing = 16},
                      {
                          text("The gift shop").font(marvinRound(30)).padding(Edge::top, 30),
                          text("This can be won. Winners show what they have won at the counter.")
                              .font({.size = 15})
                              .textAlignment(TextAlignment::center),
                          forEach(rewards, row),
                          spacer(),
                          button(text("Back to the game")
                                     .font(marvinRound(18))
                                     .frame({.height = 50, .maxWidth = infinity})
                                     .background(roundedRectangle(12).fill(Color(0x2E9E5B))),
                                 close),
                      })
            .foregroundColor(Color::white)
            .padding(20)
            .frame({.maxWidth = infinity, .maxHeight = infinity})
            .background(View(Color(0x0C1230)).ignoresSafeArea());
    }
};

}  // namespace

void GiftShop::viewRewards() {
    // Presenting and dismissing must use the same tag, or the button would leave this window open.
    constexpr int tag = 46;
    const auto window = PortraitWindowPresenter::shared();
    // The competitions go first, so that they don't stand in the way of the shelf.
    window->dismiss(PortraitWindowPresenter::flowWindowTag);
    window->present(GiftShopView{.rewards = rewards(), .close = [=] { window->dismiss(tag); }}, tag);
}
