/*
 * Lets a player write to customer support and look through earlier inquiries. The view model holds
 * what both sides share: the fields of the form, the chosen tab, the loaded inquiries and the
 * state of a submission. Its init() finds out whether support can be reached and then loads the
 * inquiries; the view chooses between form, list and a hint accordingly. A submission that
 * succeeds empties the form, refreshes the list and moves to it, while one that fails leaves the
 * form as it was. Previews at the end fill the same model by hand.
 */
#include "CorvaneSDK/Core/Screens/CustomerSupport/ContactUsView.hpp"

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneDropDownField.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextField.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextFieldStyle.hpp"
#include "CorvaneSDK/Core/Components/Controls/PickerWheel.hpp"
#include "CorvaneSDK/Core/Components/Controls/TextEntry.hpp"
#include "CorvaneSDK/Core/Components/Controls/UnderlinedSegmentControl.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Navigation/TrackScreenView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "CorvaneSDK/Core/Models/Values/DeviceModel.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "Platform/Device/System.hpp"
#include "Platform/Storage/Bundle.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/Values/Enumeration.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<ContactUsViewModel>;

// Labels the segments of the control in body(); whatever isn't newRequests gets the second name.
std::string nameOfTab(ContactSupportOption option) {
    return option == ContactSupportOption::newRequests ? "NEW REQUESTS" : "MY INQUIRIES";
}

// What was asked, and how it stands.
struct InquiryListItemView : Component<InquiryListItemView> {
    CustomerSupportRequest request;

    View body(Context&) const {
        const View headline = hstack({
            text(request.subject).font(CorvaneFont::h5),
            spacer(),
            image("forward").tinted(),
        });
        return vstack({.alignment = HorizontalAlignment::leading, .spacing = 16},
                      {
                          text(localized("Submitted %@", {DateFormatter::monthDayYear(request.createdAt)}))
                              .font(CorvaneFont::h7),
                          headline,
                          text(request.status).font(CorvaneFont::h7),
                      })
            .padding()
            .foregroundColor(CorvaneColor::onSurface)
            .background(View(CorvaneColor::surface))
            .clipShape(roundedRectangle(10))
            .contentShape();
    }
};

// Fields get the model's properties themselves, so typing writes into the model, whereas
// category() passes only the current value: the drop-down just opens the wheel, and the wheel in
// body() writes the choice.
View form(const Model& model, const Binding<bool>& showCategoryList) {
    return vstack(
        {.spacing = 32},
        {
            text("Submit a Request").font(CorvaneFont::h2),
            CorvaneDropDownField{.placeholder = "Choose a Category*",
                                 .value = model->category(),
                                 .action = [=] { showCategoryList = true; }},
            CorvaneTextField{.titleKey = "Title*", .text = model->subject}.apply(CorvaneTextFieldStyle()),
            textEditor(model->description)
                .font(CorvaneFont::h5)
                .tint(CorvaneColor::corvanePrimary)
                .padding(Edge::vertical, 12)
                .padding(Edge::horizontal, 20)
                .frame({.height = 300})
                .overlay(roundedRectangle(25).stroke(CorvaneColor::onBackground.opacity(0.6), 1))
                .accessibilityIdentifier("description"),
            button("SUBMIT", [=] { model->submitTapped(); })
                .buttonStyle(CorvaneButtonStyle::primary)
                .disabled(!model->canSubmit()),
        });
}

// Before anybody has written a long letter.
View nobodyThere() {
    return vstack({.spacing = 16},
                  {
                      text("Customer support can't be reached from this computer.").font(CorvaneFont::h3),
                      text("Please contact support from a Corvane game on your phone, signed in with the "
                           "same phone number.")
                          .font(CorvaneFont::bodySmall),
                  })
        .textAlignment(TextAlignment::center)
        .padding(Edge::vertical, 60);
}

// The content is a function, so supportRequests() is read when the list is built, not when this
// view is put together.
View inquiries(const Model& model, const std::shared_ptr<NavigationStack>& stack) {
    return LoadedView{.of = model->supportRequests,
                      .empty = text("You haven't asked anything yet."),
                      .margin = 0,
                      .content = [=] {
                          return vstack(
                              {.spacing = 12},
                              {forEach(model->supportRequests(), [=](const CustomerSupportRequest& one) {
                                  // The action keeps its own copy of the inquiry and a share in
                                  // the stack, so a tap still works on valid data after the list
                                  // has been refreshed.
                                  return button(InquiryListItemView{.request = one},
                                                [=] { stack->push(Screen::customerSupportTicket(one)); });
                              })});
                      }};
}

}  // namespace

void ContactUsViewModel::init() {
    // Both failure handlers are set before anything is loaded, so that even the first failure
    // finds them.
    supportRequests.onFailure(
        LoggedFailure{.log = "getAllSupportRequests error: ", .player = "Failed to retrieve inquiries."});
    // Puts a line of its own above the text that LoggedFailure returns for the error. The error
    // popup in body() shows the two together as its title.
    submission.onFailure(
        [tell = LoggedFailure{.log = "createSupportRequest error: "}](const std::exception& error) {
            return "Failed to submit request.\n" + tell(error);
        });
    // Kept in the model because the view depends on it. Inquiries are loaded only if somebody is
    // there to give them.
    isReachable = customerSupportService->isReachable();
    if (isReachable()) supportRequests.load();
}

// What those who answer want to know, and nothing of the player themselves.
std::vector<std::string> ContactUsViewModel::tags() const {
    // A key that the bundle lacks gives an empty text instead of an error.
    const auto host = [](const char* key) { return mainBundle().information()[key].string().value_or(""); };
    const auto tenant = container().resolve<AuthenticationService>()->tenantId.value();
    // Each tag is a name, a colon and a value. With the version "2.1" and the build "45" the
    // fourth reads "client_version:2.1(45)"; with neither it is "client_version:()". The category
    // is the one chosen at the time of the call.
    return {
        "category:" + category(),
        "environment:" + std::string(rawValue(settings().environment)),
        "sdk_version:" + settings().sdkVersion,
        "client_version:" + host("CFBundleShortVersionString") + "(" + host("CFBundleVersion") + ")",
        "system_info:" + device().systemName + ":" + device().systemVersion + ":" + deviceModelName(),
        "tenant:" + tenant.value_or("unknown_tenant"),
    };
}

void ContactUsViewModel::submitTapped() {
    // The button is disabled on the same condition; this keeps the rule for other callers as well.
    if (!canSubmit()) return;
    // The coroutine works on the model through this, so the model has to live until the submission
    // has ended.
    submission.start([this]() -> Async<> {
        // If this throws, nothing below runs: the fields keep their texts for another try, the tab
        // stays, and the handler from init() makes the message.
        co_await customerSupportService->createSupportRequest(subject(), description(), tags());
        // Has to wait until the request is through, or a failure would cost the player what they
        // have written.
        for (auto* field : {&category, &subject, &description}) *field = "";
        // Fetches the list again, so that the new request can appear in the tab that is opened
        // below.
        supportRequests.refresh();
        displaySubmitSuccess = true;
        contactSupportTabOption = ContactSupportOption::myInquiries;
    });
}

View ContactUsView::body(Context& context) const {
    // A model that is handed in wins, as in the previews; otherwise the view uses one that its
    // context owns.
    const Model model = viewModel ? viewModel : context.owned<ContactUsViewModel>();
    auto stack = context.environment<NavigationStack>();
    auto dismiss = context.environment<DismissAction>();
    auto showCategoryList = context.state(false);

    using enum ContactSupportOption;
    const bool isNew = model->contactSupportTabOption() == newRequests;
    // Handed to the overlay as a function that makes the wheel. The choice goes straight into
    // model->category, from where the form shows it and tags() sends it. The flag passed to
    // content isn't used, so an option looks the same whatever it says.
    const auto categories = [=] {
        return PickerWheel<std::string>{
            .options = {"Funds", "Game Outcomes", "Accounts", "Report a User", "Other"},
            .selection = model->category,
            .numberOfVisibleItems = 7,
            .content = [](const std::string& option, bool) { return text(option); }};
    };
    // Bound to the model rather than to local state, because submitTapped() changes the tab too.
    const View tabs = UnderlinedSegmentControl{
        .segments = {{newRequests, myInquiries}, Binding(model->contactSupportTabOption), nameOfTab}};
    // Reachability comes first: without it neither tab is of use, whichever is selected.
    const View content = !model->isReachable() ? nobodyThere()
                         : isNew               ? form(model, showCategoryList)
                                               : inquiries(model, stack);
    // Tabs are left out when support can't be reached, and content gets a different id for each
    // tab, so the two don't pass for one view. The popups hang on separate state: the first is
    // there while submission has an error message, the second once submitTapped() has set
    // displaySubmitSuccess. The title of the first is built even when there is no error, hence the
    // empty text.
    return CorvaneNavigationView{
        .leading = NavCloseButton{.action = dismiss},
        .title = NavText{.text = "Contact Us"},
        .content = vstack({.spacing = 0},
                          {
                              model->isReachable() ? tabs : View(),
                              scrollView({.indicators = false}, content.id(isNew).padding(corvaneHorizontal)),
                          })}
        .apply(onScreenGround)
        .apply(dismissKeyboardOnTap)
        .apply(loadingOverlayWhile, model->submission.isLoading(), "Submitting request...")
        .apply(PickerWheelOverlay{
            .title = "Select Category", .isPresented = showCategoryList, .wheel = categories})
        .apply(OverlayPopup{{.style = OverlayPopupStyle::legacy,
                             .title = model->submission.errorMessage().value_or(""),
                             .primaryActionTitle = "OK",
                             .primaryAction = [] {},
                             .isPresented = isPresent(model->submission.errorMessage)}})
        .apply(OverlayPopup{{.style = OverlayPopupStyle::legacy,
                             .title = "Request Submitted",
                             .primaryActionTitle = "DONE",
                             .primaryAction = [] {},
                             .isPresented = model->displaySubmitSuccess}})
        .apply(trackScreenView, "ContactUsView");
}

// Builds the screen around a model with two sample inquiries, one open and one solved, and lets
// arrange change it for the case to be shown.
static View preview(const std::function<void(ContactUsViewModel&)>& arrange) {
    auto model = make<ContactUsViewModel>();
    model->supportRequests.stop() = {
        {.id = "1",
         .requesterId = "7",
         .status = "open",
         .createdAt = Date::now(),
         .subject = "My deposit hasn't arrived",
         .requestDescription = "It is an hour ago."},
        {.id = "2",
         .requesterId = "7",
         .status = "solved",
         .createdAt = Date::now(),
         .subject = "Who has won the matchup of Friday night, and why does it read as a tie?",
         .requestDescription = ""},
    };
    // Overrides what init() takes from the service, so that the preview doesn't depend on a desk
    // being there.
    model->isReachable = true;
    // Comes after the samples, so that its changes win: some previews replace the list or turn
    // isReachable off again.
    arrange(*model);
    // The stack has to be supplied here because body() takes it from the environment and the
    // inquiries push onto it.
    return ContactUsView{.viewModel = model}.environment(make<NavigationStack>());
}
static const Preview newRequest("Contact us", [] { return preview([](auto&) {}); });
static const Preview inquiryList("Contact us, inquiries", [] {
    return preview([](auto& model) { model.contactSupportTabOption = ContactSupportOption::myInquiries; });
});
static const Preview noInquiries("Contact us, no inquiries", [] {
    return preview([](auto& model) {
        model.contactSupportTabOption = ContactSupportOption::myInquiries;
        // A list that is there but has nothing in it, which is the case for LoadedView's empty
        // text.
        model.supportRequests = std::vector<CustomerSupportRequest>();
    });
});
// Needs no tab, as body() looks at isReachable before it looks at the tab.
static const Preview noSupport("Contact us, nobody there",
                               [] { return preview([](auto& model) { model.isReachable = false; }); });
static const Preview failedInquiries("Contact us, inquiries failed", [] {
    return preview([](auto& model) {
        model.contactSupportTabOption = ContactSupportOption::myInquiries;
        model.supportRequests = std::vector<CustomerSupportRequest>();
        // Set directly, so it doesn't pass through the handler from init() and needs no exception.
        model.supportRequests.errorMessage = "Your inquiries can't be loaded.";
    });
});

}  // namespace corvane
