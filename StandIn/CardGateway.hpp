#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace standin {

// The card gateway: the only one who can read the cards that players type.
class CardGateway {
 public:
    CardGateway();
    ~CardGateway();

    // What a client needs to seal a card.
    std::string keyText() const;

    // "ccnumber=...&ccexp=1/2030&cvv=123". Throws when it wasn't sealed for this gateway.
    std::string open(std::string_view providerToken) const;

 private:
    struct Keys;
    std::shared_ptr<const Keys> keys;
};

}  // namespace standin
