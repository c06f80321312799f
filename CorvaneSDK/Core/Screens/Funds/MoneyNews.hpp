#pragma once

#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"
#include "CorvaneSDK/Core/Services/AttemptBook.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"

namespace corvane {

// Tells players what has become of their money when they weren't there, or nobody knew it yet.
class MoneyNews : public ObservableObject {
 public:
    void init();

 private:
    void tell(const AttemptBook::News& news) const;

    Injected<AttemptBook> book;
    Injected<CorvaneSnackBarManager> snackBars;
    Injected<UserService> user;
};

}  // namespace corvane
