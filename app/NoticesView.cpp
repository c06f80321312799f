/*
 * Lays the current banner and alert over the window. Both are read from their presenters: the
 * banner goes through dismiss(), the alert when OK clears its value. The alert is stacked last and
 * so lies over the banner. The clear layer at the bottom takes no touches, so it doesn't keep them
 * from what lies below.
 */
#include "app/NoticesView.hpp"

#include "Platform/UI/Preview.hpp"
#include "Platform/UI/UI.hpp"
#include "app/AlertPresenter.hpp"
#include "app/BannerView.hpp"
#include "app/SystemColors.hpp"

namespace diamondel {

using namespace platform;

namespace {

constexpr double belowTheScore = 114;  // in front of the stands, where nobody plays

View alertView(const Alert& alert) {
    auto close = [] { AlertPresenter::shared()->alert = std::nullopt; };
    auto card =
        vstack({.spacing = 0},
               {
                   vstack({.spacing = 4},
                          {
                              text(alert.title).font(Font::headline()),
                              text(alert.message).font(Font::footnote()).textAlignment(TextAlignment::center),
                          })
                       .padding(20),
                   rectangle().fill(Color(0x808080, 0.4)).frame({.height = 0.5}),
                   button(text("OK")
                              .font(Font::headline())
                              .foregroundColor(accent)
                              .frame({.height = 44, .maxWidth = infinity})
                              .contentShape(),
                          close),
               })
            .frame({.width = 270})
            .background(roundedRectangle(14).fill(Color::of(Color(0xF2F2F2), Color(0x2C2C2E))));
    // No shade, which would end before a tall screen does.
    const View shield = View(Color::clear).contentShape().onTap([] {});
    // The shield lies under the card and takes the taps beside it without doing anything, so they
    // neither close the alert nor reach the banner.
    return zstack({shield, card});
}

}  // namespace

View NoticesView::body(Context&) const {
    const auto& banner = BannerPresenter::shared()->banner();
    const auto& alert = AlertPresenter::shared()->alert();
    // The text is both the banner's identity and what its animation watches. When "A" gives way to
    // "B", one leaves while the other comes in; the same text again changes neither.
    const std::string message = banner ? banner->message : "";
    // Holds the room while the others leave, or they would slide as it shrinks.
    const View room = View(Color::clear).allowsHitTesting(false);
    // The alert's animation watches only whether there is one, so an alert that takes another's
    // place doesn't start it.
    return zstack(Alignment::top,
                  {
                      room,
                      banner ? BannerView{.banner = *banner,
                                          .onDismiss = [] { BannerPresenter::shared()->dismiss(); }}
                                   .padding(Edge::top, belowTheScore)
                                   .padding(Edge::horizontal, 110)
                                   .transition(Transition::move(Edge::top).combined(Transition::opacity()))
                                   .id(message)
                             : View(),
                      alert ? alertView(*alert).transition(Transition::opacity()) : View(),
                  })
        .animation(Animation::easeOut(0.3), message)
        .animation(Animation::easeOut(0.2), alert.has_value());
}

// Shows the card alone with fixed text; the presenter isn't touched until OK is pressed.
static const Preview alert("Game, alert", Size{520, 240}, [] {
    return alertView(
        {"T-Ball Mode",
         "T-Ball mode stats are not applied to tournaments. Switch to Regular mode to make it count!"});
});

}  // namespace diamondel
