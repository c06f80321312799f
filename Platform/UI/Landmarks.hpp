#pragma once

#include <vector>

#include "Platform/UI/Node.hpp"

namespace platform {

// What a person sees of a page, remembered while the page is laid out again, so that it can be brought back to where it
// was. Good until that is done.
class Landmarks {
 public:
    // Everything that begins in this part of the page.
    Landmarks(const Node& page, const Rect& seen);

    // How far it has moved for who sees the page from there on. Of all that moved differently the least counts: what came
    // above moves everything, what grows in the midst only a part, and a row that changes its rank leaves alone.
    Point moved(Point from) const;

 private:
    struct Landmark {
        const Node* node;
        Point place;  // in the part that is seen
    };
    void find(const Node& node, Point at, const Rect& seen);

    const Node& page;
    std::vector<Landmark> all;
};

}  // namespace platform
