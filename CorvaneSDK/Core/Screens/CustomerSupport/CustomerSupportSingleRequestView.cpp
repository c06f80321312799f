/*
 * Shows one support ticket with its comments and a field to reply, and looks for new comments at
 * intervals. init() sets the handlers, then starts the first load and the repeating refresh; the
 * view draws from the model's published values. A reply goes from the text field through
 * sendComment() to the service, and the comment that comes back is merged into the list by
 * showAtOnce(), without waiting for the next refresh. Failures of loading and of sending share one
 * alert.
 */
#include "CorvaneSDK/Core/Screens/CustomerSupport/CustomerSupportSingleRequestView.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/FingerRoom.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

// The handlers are set before the first load starts, so that its failure is reported too.
void CustomerSupportSingleRequestViewModel::init() {
    constexpr double betweenLooks = 10;
    // Raises the alert and hands the reason back, since both failure handlers must also return a
    // text.
    const auto alert = [this](const std::string& message, const std::string& reason) {
        alertOverlay = AlertOverlay{.message = message, .subtitle = reason, .actionTitle = "OK"};
        return reason;
    };
    // Once is enough: whoever is writing a reply needs the keyboard.
    comments.onFailure([=, this](const std::exception& error) {
        // std::exchange returns the old flag and sets it in one step. The first failure finds
        // false and raises the alert; the next one in a row finds true and returns just its text.
        // Without the flag, a lost connection would bring the alert back with each refresh that
        // fails.
        return std::exchange(isOutOfReach, true) ? error.what()
                                                 : alert("failed to load comments", error.what());
    });
    // A successful load ends the row of failures, so that a later one raises the alert again:
    // failure, failure, success, failure makes two alerts.
    comments.onSet([this](const auto&) { isOutOfReach = false; });
    // No flag here: a failed send raises the alert each time, as the player has just asked for it
    // and has to try again.
    sending.onFailure([=](const std::exception& error) {
        return alert("failed to submit comment", "Please try again: " + std::string(error.what()));
    });
    comments.load();
    timer = mainQueue().repeating(betweenLooks, [this] {
        // The tick is skipped while a load is under way. Otherwise an answer that takes longer
        // than the interval could be overtaken by the next refresh time after time.
        if (!comments.isLoading()) comments.refresh();  // a slow answer counts, too
    });
}

// Both the send button and the keyboard's submit key lead here. The button is disabled while the
// text is empty but the key is not, hence the check.
void CustomerSupportSingleRequestViewModel::sendComment() {
    if (commentText().empty()) return;
    sending.start([this]() -> Async<> {
        // A copy, because the field can change while the request is on its way.
        const std::string sent = commentText();
        // If this throws, the lines below are skipped, so the text is still in the field for
        // another try.
        const auto comment = co_await customerService->addComment(request.id, sent);
        // With "Hello" sent and "Hello, one more thing" in the field when the answer comes, the
        // two differ and the field keeps its content.
        if (commentText() == sent) commentText = "";  // the next one may have been begun
        showAtOnce(comment);
    });
}

// On top, where it is seen.
void CustomerSupportSingleRequestViewModel::showAtOnce(const CustomerSupportRequestComment& comment) {
    // The changes are made on a copy and published once at the end, so the view never draws a
    // half-sorted list.
    auto all = comments();
    // A refresh may have brought this comment before the answer to the send arrived. Removing the
    // entry with the same ID first keeps it from standing there twice.
    std::erase_if(all, [&](const auto& known) { return known.id == comment.id; });
    all.push_back(comment);
    // Newest first: known comments from 9:30 and 9:10 and a new one from 9:20 end up as 9:30,
    // 9:20, 9:10. Entries with equal times keep their order, the new one last among them.
    std::ranges::stable_sort(all, std::greater(), &CustomerSupportRequestComment::createdAt);
    comments.stop() = all;
}

namespace {

View header(const CustomerSupportRequest& request) {
    // The whole line, placeholder included, is the key for the translation; the value takes the
    // place of %@.
    const auto line = [](const char* name, const std::string& value) {
        return text(localized(name, {value})).textAlignment(TextAlignment::leading);
    };
    return vstack({.spacing = 20},
                  {
                      text("Support hours are M-F, 9am to 6pm ET, excluding holidays. Please allow 24-48 "
                           "hours for a response.")
                          .padding()
                          .frame({.maxWidth = infinity, .alignment = Alignment::leading})
                          .overlay(roundedRectangle(8).stroke(CorvaneColor::onBackground, 1)),
                      vstack({.alignment = HorizontalAlignment::leading, .spacing = 10},
                             {
                                 line("request ID: %@", request.id),
                                 line("status: %@", request.status),
                                 line("created at: %@", DateFormatter::longDateMediumTime(request.createdAt)),
                                 line("subject: %@", request.subject),
                                 line("description: %@", request.requestDescription),
                             })
                          .padding()
                          .frame({.maxWidth = infinity, .alignment = Alignment::leading})
                          .background(View(CorvaneColor::surface))
                          .clipShape(roundedRectangle(10))
                          .foregroundColor(CorvaneColor::onSurface),
                  })
        .lineSpacing(5);
}

// The player's own words stand on the trailing side.
View bubble(const CustomerSupportRequest& request, const CustomerSupportRequestComment& comment) {
    // With requesterId "7", a comment by author "7" is headed "You" and one by author "1" is
    // headed "support".
    const bool isOwn = comment.authorId == request.requesterId;
    // The order of the modifiers matters: the outline is drawn before the outer paddings are
    // added, so the 100 points on one side push the whole bubble over instead of widening its
    // inside.
    return vstack({.alignment = HorizontalAlignment::leading, .spacing = 10},
                  {
                      hstack({text(isOwn ? "You" : "support").bold(), spacer(),
                              text(elapsedInterval(comment.createdAt)).font(CorvaneFont::h7)}),
                      text(comment.body).textAlignment(TextAlignment::leading),
                  })
        .padding(12)
        .frame({.maxWidth = infinity, .alignment = Alignment::leading})
        .overlay(roundedRectangle(10).stroke(CorvaneColor::onSurface, 1))
        .padding(isOwn ? Edge::leading : Edge::trailing, 100)
        .padding(Edge::vertical, 10);
}

}  // namespace

View CustomerSupportSingleRequestView::body(Context& context) const {
    // A model that is handed in must have been made for the same request: the header and bubbles
    // read the view's request, while loading and sending use the model's.
    const auto model = viewModel ? viewModel : context.owned<CustomerSupportSingleRequestViewModel>(request);
    auto stack = context.environment<NavigationStack>();
    // The same test as in sendComment(), so the button looks enabled just when a tap would send
    // something.
    const bool canSend = !model->commentText().empty();

    // The icon is 16 by 16; with 14 on each side that comes to 44 by 44.
    const View arrow =
        image("icon_postarrow").resizable().frame(16, 16).apply(fingerRoom, Insets(Edge::all, 14));
    // The background reaches past the bottom safe area, so that the conversation does not show
    // through below the field.
    const View reply = hstack({.spacing = 10},
                              {
                                  textField("Leave a Reply", model->commentText)
                                      .tint(CorvaneColor::corvanePrimary)
                                      .padding(Edge::horizontal, 13)
                                      .padding(Edge::vertical, 10)
                                      .overlay(roundedRectangle(10).stroke(CorvaneColor::onSurface, 1))
                                      .accessibilityIdentifier("reply")
                                      .onSubmit([=] { model->sendComment(); }),
                                  button(arrow, [=] { model->sendComment(); })
                                      .disabled(!canSend)
                                      .opacity(canSend ? 1 : 0.4)
                                      .accessibilityLabel("Send"),
                              })
                           .padding(Edge::horizontal, 20)
                           .padding(Edge::vertical, 10)
                           .background(View(CorvaneColor::background).ignoresSafeArea(Edge::bottom));
    // The comments are drawn in the order of the list; nothing is sorted here.
    const View conversation =
        vstack({.spacing = 16}, {
                                    header(request),
                                    CorvaneDivider{},
                                    forEach(model->comments(),
                                            [=, this](const CustomerSupportRequestComment& comment) {
                                                return bubble(request, comment);
                                            }),
                                });
    // The reply bar is an inset of the scroll view and not part of its content: it stays in place
    // while the conversation scrolls, and the last comment can still be scrolled clear of it.
    return CorvaneNavigationView{
        .leading = NavBackButton{.action = [=] { stack->pop(); }},
        .title = NavText{.text = "Customer Service"},
        .content =
            scrollView({.indicators = false},
                       conversation.padding(Edge::top, 15).padding(Edge::horizontal, corvaneHorizontal))
                .safeAreaInset(Edge::bottom, reply)}
        .apply(onScreenGround)
        .apply(AlertOverlayPopup{model->alertOverlay});
}

static const Preview conversation("Support ticket", [] {
    const CustomerSupportRequest request{.id = "4711",
                                         .requesterId = "7",
                                         .status = "open",
                                         .createdAt = Date::now(),
                                         .subject = "My deposit hasn't arrived",
                                         .requestDescription = "It is an hour ago."};
    auto model = make<CustomerSupportSingleRequestViewModel>(request);
    // One comment by the requester and one by somebody else show both kinds of bubble, newest
    // first as showAtOnce() would leave them.
    model->comments.stop() = {
        {.createdAt = Date::now(),
         .id = "2",
         .requestId = "4711",
         .authorId = "1",
         .body = "Your bank has released it a minute ago. It will be in your balance within the hour."},
        {.createdAt = Date::now() - 7200,
         .id = "1",
         .requestId = "4711",
         .authorId = "7",
         .body = "Any news?"},
    };
    // The body takes a NavigationStack from the environment for its back button, so the preview
    // has to supply one.
    return CustomerSupportSingleRequestView{.request = request, .viewModel = model}.environment(
        make<NavigationStack>());
});

}  // namespace corvane
