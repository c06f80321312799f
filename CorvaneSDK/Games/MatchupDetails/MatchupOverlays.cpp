#include "CorvaneSDK/Games/MatchupDetails/MatchupOverlays.hpp"

#include "CorvaneSDK/Core/Components/Images/QRCode.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Presentation/SystemActivityView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/Layout.hpp"
#include "CorvaneSDK/Games/Accept/GYPGameTerms.hpp"
#include "Platform/Device/System.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

namespace {

using Style = CorvaneButtonStyle;

View channel(const std::string& icon, const std::string& name, const Action& action) {
    return button(vstack({.spacing = 8},
                         {
                             image(icon).resizable().frame(65, 65).clipShape(circle()),
                             text(name).font(CorvaneFont::bodySmall(Weight::medium)),
                         }),
                  action);
}

}  // namespace

View InvitePlayersPanel::body(Context& context) const {
    const auto isCopied = context.state(false), isSharing = context.state(false);
    const std::string link = model->shareUrl();
    const auto close = [this] {
        withAnimation(Animation::easeOut(0.3), [this] { model->overlayState = std::nullopt; });
    };
    const auto copy = [=] {
        container().resolve<Pasteboard>()->setString(link);
        withAnimation(Animation::standard(), [=] { isCopied = true; });
    };
    const View code =
        vstack(
            {.spacing = 10},
            {
                QRCode{.url = link}
                    .frame(142, 142)
                    .clipShape(roundedRectangle(8))
                    .padding(Edge::vertical, isSmallDevice() ? 10 : 30),
                text("Scan QR Code").font(CorvaneFont::H6(Weight::bold)),
                text("Show this to your friends to add them to the game instantly").font(CorvaneFont::body),
            })
            .textAlignment(TextAlignment::center)
            .padding(Edge::horizontal, 25)
            .padding(Edge::bottom, 32)
            .frame({.maxWidth = infinity})
            .foregroundColor(CorvaneColor::onSurface)
            .background(roundedRectangle(16).fill(CorvaneColor::surface))
            .padding(Edge::horizontal, 28)
            .padding(Edge::vertical, 19);
    const View copied = text("Invite link copied to clipboard!")
                            .font(CorvaneFont::bodySmall(Weight::medium))
                            .foregroundColor(CorvaneColor::success)
                            .padding(Edge::bottom, 16);
    return vstack({.spacing = 0},
                  {
                      CorvaneNavigationBarView{.leading = NavCloseButton{.action = close},
                                               .title = NavText{.text = "INVITE PLAYERS"}}
                          .padding(Edge::top, 10),
                      code,
                      hstack({.spacing = 35},
                             {
                                 channel("icon_imessage", "Text Message", [=] { isSharing = true; }),
                                 channel("icon_copy_link", "Copy Link", copy),
                             })
                          .padding(Edge::bottom, 24),
                      CorvaneDivider{}.padding(Edge::bottom, 16),
                      isCopied() ? copied : View(),
                      button("Done", close)
                          .buttonStyle(Style::primary)
                          .padding(Edge::horizontal, 24)
                          .padding(Edge::bottom, 24),
                  })
        .frame({.maxWidth = 400})
        .foregroundColor(CorvaneColor::onBackground)
        .background(
            roundedRectangle(32, Corner::top).fill(CorvaneColor::background).ignoresSafeArea(Edge::bottom))
        .apply(CorvanePartialSheet{.isPresented = isSharing,
                                   .contentView = [=] { return SystemActivityView{.text = link}; }});
}

View MatchupOptions::body(Context&) const {
    const auto manage = [this] {
        model->overlayState = std::nullopt;
        model->showManageMatchupSheet = true;
    };
    return vstack(
               {.spacing = 16},
               {
                   CorvaneNavigationBarView{
                       .leading = NavCloseButton{.action = [this] { model->overlayState = std::nullopt; }},
                       .title = NavText{.text = "OPTIONS"}},
                   text("Additional options for the matchup")
                       .font(CorvaneFont::bodySmall)
                       .padding(Edge::vertical, 12),
                   button("Manage Players", manage).buttonStyle(Style::secondaryNoBorder),
                   button("Cancel Matchup", [this] { model->cancelMatchup(); }).buttonStyle(Style::secondary),
               })
        .padding(16);
}

View PayoutDetails::body(Context&) const {
    using Category = GYPGameTerms::Category;
    const GYPGameTerms terms{.game = {}, .subtype = subtype};
    const bool isKnown = !terms.payoutFormatTitle().empty();
    const std::string unavailable = "Unavailable";
    return vstack(
               {.spacing = 16},
               {
                   text(isKnown ? terms.payoutFormatTitle() : unavailable).font(CorvaneFont::sectionHeader),
                   text(isKnown ? terms.text(Category::payout) : unavailable).font(CorvaneFont::body),
                   text("You win = (Buy in x number of players)")
                       .font(CorvaneFont::body(Weight::medium))
                       .padding(Edge::bottom, 9),
                   button("Got It", close).buttonStyle(Style::primary),
               })
        .textAlignment(TextAlignment::center)
        .padding(24)
        .foregroundColor(CorvaneColor::onBackground)
        .background(roundedRectangle(24).fill(CorvaneColor::background))
        .padding(Edge::horizontal, 16);
}

View GYPGroupParticipantsSheet::body(Context&) const {
    const auto row = [this](std::size_t index) {
        if (index >= groups.size()) return View();
        const auto& group = groups[index];
        std::string names;
        for (const auto& participant : group.participants)
            names += (names.empty() ? "" : ", ") + participant.user.username;
        return vstack({.spacing = 16},
                      {
                          hstack({.alignment = VerticalAlignment::top, .spacing = 16},
                                 {
                                     text(group.name.value_or("Team " + std::to_string(index + 1))),
                                     spacer(0),
                                     text(names.empty() ? "TBD" : names)
                                         .textAlignment(TextAlignment::trailing)
                                         .foregroundColor(CorvaneColor::onBackgroundVariant),
                                 })
                              .font(CorvaneFont::body),
                          CorvaneDivider{},
                      });
    };
    return vstack(
               {.spacing = 16},
               {
                   text("MATCHUP PARTICIPANTS").font(CorvaneFont::sectionHeader).padding(Edge::vertical, 20),
                   CorvaneDivider{},
                   row(0),
                   row(1),
                   button("Ok", [this] { isPresented = false; }).buttonStyle(Style::primaryBold),
               })
        .padding(Edge::horizontal, 16)
        .padding(Edge::bottom, 16);
}

}  // namespace corvane
