/*
 * Lists the player's deposit methods, marks the default one and lets stored ones be deleted.
 * MyWalletView builds the rows from the view model's list and hands each one its select and remove
 * actions, so a row knows nothing of the services behind them. A tap on a row selects at once,
 * while DELETE first asks in a popup. A running deletion disables the whole list, and its failure
 * is told above the rows.
 */
#include "CorvaneSDK/Core/Screens/Funds/MyWallet/MyWalletView.hpp"

#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/ReadableColor.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

namespace {

// One row of the wallet. It holds only whether its own delete question is open; whether it is
// selected is decided outside and passed in.
struct MyWalletPaymentCellView : Component<MyWalletPaymentCellView> {
    DepositMethod depositMethod;
    bool isSelected;
    Action select;
    Action remove;

    View body(Context& context) const {
        auto showDeleteConfirm = context.state(false);
        // Ink and ground are chosen as a pair, so the text stays legible on either. The green of
        // the checkmark is fitted to the same ground by readable().
        const CorvaneColor& ink = isSelected ? CorvaneColor::onCorvaneSecondary : CorvaneColor::onBackground;
        const CorvaneColor& ground = isSelected ? CorvaneColor::corvaneSecondary : CorvaneColor::background;
        // A method with neither a card nor a bank account behind it gets no DELETE button.
        const bool isStored = depositMethod.card || depositMethod.bankAccount;
        // An unselected row keeps its checkmark at opacity 0, so the 20 points stay taken and the
        // icons of all rows line up. contentShape() comes before onTap() so that the empty stretch
        // in the middle takes taps as well.
        return hstack({.spacing = 12},
                      {
                          image("checkmark")
                              .resizable()
                              .tinted()
                              .scaledToFit()
                              .frame(20, 20)
                              .foregroundColor(readable(CorvaneColor::liveGameGreen, ground))
                              .opacity(isSelected ? 1 : 0),
                          image(depositMethod.icon()).resizable().scaledToFit().frame(39, 25),
                          text(depositMethod.title())
                              .font(CorvaneFont::h6)
                              .lineLimit(2)
                              .truncation(Truncation::tail),
                          spacer(),
                          !isStored ? View()
                                    : button("DELETE", [=] { showDeleteConfirm = true; })
                                          .buttonStyle(CorvaneButtonStyle::tertiary(ink)),
                      })
            .foregroundColor(ink)
            .padding(Edge::vertical, 20)
            .padding(Edge::horizontal, corvaneHorizontal)
            .background(ground)
            .contentShape()
            .onTap(select)
            .apply(OverlayPopup{{.style = OverlayPopupStyle::legacy,
                                 .title = "Delete Card",
                                 .message = localized("Delete Payment Method %@?", {depositMethod.title()}),
                                 .primaryActionTitle = "DELETE",
                                 .primaryAction = remove,
                                 .secondaryActionTitle = "CANCEL",
                                 .secondaryAction = [] {},
                                 .isPresented = showDeleteConfirm}});
    }
};

}  // namespace

View MyWalletView::body(Context& context) const {
    auto model = context.owned<MyWalletViewModel>();
    // The closures copy the method, because the reference may be gone by the time of the tap. They
    // share the model, so they act on its present state.
    const auto row = [model](const DepositMethod& method) {
        return MyWalletPaymentCellView{.depositMethod = method,
                                       .isSelected = model->isSelected(method),
                                       .select = [=] { model->select(method); },
                                       .remove = [=] { model->remove(method); }};
    };
    const View nothing =
        text("You have no payment methods yet.").font(CorvaneFont::bodySmall).padding(Edge::vertical, 30);
    const auto& problem = model->errorMessage();
    // The minimum height keeps the place from collapsing when there is little to show, and the top
    // alignment keeps a single row from floating in the middle.
    return vstack({.spacing = 0},
                  {
                      !problem ? View()
                               : text(*problem)
                                     .font(CorvaneFont::bodySmall)
                                     .foregroundColor(CorvaneColor::error)
                                     .padding(Edge::vertical, 10),
                      LoadedView{.of = model->depositMethods(),
                                 .empty = nothing,
                                 .content =
                                     [=] {
                                         // The first call gives the Loaded wrapper, the second the
                                         // methods in it. This sits in a function so that the list
                                         // is read when LoadedView asks for the content. Rows are
                                         // told apart by their id, which must therefore be unique.
                                         return vstack({.spacing = 0}, {forEach(model->depositMethods()(),
                                                                                &DepositMethod::id, row)});
                                     }},
                  })
        .frame({.minHeight = 135, .alignment = Alignment::top})
        .disabled(model->isLoading());
}

}  // namespace corvane
