#pragma once

#include "CorvaneSDK/Core/Screens/Funds/MyWallet/MyWalletViewModel.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// The player's ways to pay; a tap chooses one.
struct MyWalletView : Component<MyWalletView> {
    View body(Context& context) const;
};

}  // namespace corvane
