#include "Programs/Neighbourhood/Neighbourhood.hpp"

#include "Platform/Services/Container.hpp"
#include "Platform/Storage/SecretStore.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Programs/Neighbourhood/GiftShop.hpp"
#include "StandIn/AddressBook.hpp"
#include "StandIn/PageServer.hpp"
#include "StandIn/PaymentCompanies.hpp"
#include "StandIn/SupportDesk.hpp"
#include "StandIn/WillingOwner.hpp"

using namespace platform;

Neighbourhood::Neighbourhood() {
    furnish();
    userDefaults().set("deviceLocation", JSON::object({{"latitude", 40.7}, {"longitude", -74.0}}));
    userDefaults().set("geolocationPacket", backend.goodGeoPacket);
    registerPaymentCompanies(*this);
    // Who signs in here is forgotten afterwards, so the desktop's keyring needn't hear of it.
    container().add<SecretStore>(Scope::application, [] { return std::make_shared<SecretStore>(); });
    // This factory and the one for the rewards keep a pointer to this object, so it must live as
    // long as they may be called.
    container().add<SystemBrowser>(Scope::application, [this] { return make<standin::PageServer>(*this); });
    container().add<AuthenticationContext>(Scope::shared, [] { return make<standin::WillingOwner>(); });
    container().add<MapService>(Scope::application, [] { return make<standin::AddressBook>(); });
    container().add<corvane::SupportProvider>(Scope::application,
                                              [] { return std::make_shared<standin::SupportDesk>(); });
    // The backend's address is read when the shop is made, not when it is registered.
    container().add<corvane::CorvaneRewardProvider>(
        Scope::application, [this] { return std::make_shared<GiftShop>(backend.address); });
    backend.openCardGateway();
}
