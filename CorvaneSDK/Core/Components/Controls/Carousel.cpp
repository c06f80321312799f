/*
 * Holds a row of cards that snaps into place, and two kinds of page dots. While the row scrolls,
 * each card that is laid out reports how far its middle is from the middle of the screen; the
 * reports are merged into the nearest one, and select is called when that is another card than
 * before. The dots know nothing of the row: their owner passes them the page, as the preview does
 * with one shared state.
 */
#include "CorvaneSDK/Core/Components/Controls/Carousel.hpp"

#include <cmath>

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

namespace {
// Merges the reports of the cards. With cards 325 apart and card 1 at rest, {0, 325}, {1, 0} and
// {2, 325} come down to {1, 0}. On a tie the one already held stays.
struct NearestToMiddle {
    int card;
    double distance;

    void combine(const NearestToMiddle& next) {
        if (next.distance < distance) *this = next;
    }
    bool operator==(const NearestToMiddle&) const = default;
};
}  // namespace

View Carousel::body(Context& context) const {
    // Grows to the tallest card measured so far and never shrinks: cards of 80, 160 and 120 take
    // it from 100 to 160.
    auto height = context.state(100.0);
    // No card has this number, so the first report counts as a change and select hears of card 0
    // too.
    auto centered = context.state(-1);
    double room = screen().size().width;

    auto card = [=, this](std::size_t index) {
        View position = geometryReader([=](const Geometry& geometry) {
            // Half the screen's width stands for the middle of the row, so the carousel has to
            // span the whole screen.
            double distance = std::abs(geometry.frame().center().x - room / 2);
            return View(Color::clear).preference(NearestToMiddle{int(index), distance});
        });
        // On a screen 390 wide, an inset of 40 gives cards of 310. With a spacing of 15, 25 of
        // each neighbour remain in sight.
        return cards.row(index)
            .frame({.width = room - 2 * contentInset})
            .fixedSize(Axis::vertical)
            .onSizeChange([height](Size size) { height = std::max(height(), size.height); })
            .background(position);
    };
    return scrollView({.axis = Axis::horizontal, .indicators = false, .snap = Snap::views},
                      lazyHStack({.spacing = spacing}, {forEach(Rows{cards.count, cards.key, card})})
                          .padding(Edge::horizontal, contentInset))
        .onPreferenceChange<NearestToMiddle>([=, this](const NearestToMiddle& nearest) {
            // Distances change with every bit of scrolling, but only another card matters. A
            // report may also name a card that has since left the list, and its number must not
            // reach select, which may use it as an index.
            if (nearest.card == centered() || nearest.card >= int(cards.count)) return;
            centered = nearest.card;
            select(nearest.card);
        })
        .frame({.height = height()});
}

View CorvanePaginationIndicator::body(Context&) const {
    return hstack({forEach(numberOfPages,
                           [this](int page) {
                               bool current = page == currentPage;
                               return capsule()
                                   .fill(current ? activeColor : inactiveColor)
                                   .frame(current ? 16 : 6, 4);
                           })})
        .animation(Animation::easeInOut(0.2), currentPage);
}

// Pages count from 0. A currentIndex outside the range leaves all dots in the secondary colour.
View Fancy3DotsIndexView::body(Context&) const {
    if (numberOfPages < 2) return {};
    return hstack({.spacing = circleSpacing}, {forEach(numberOfPages, [this](int page) {
                      return circle()
                          .fill(page == currentIndex ? primaryColor : secondaryColor)
                          .frame(circleSize, circleSize)
                          .transition(Transition::opacity());
                  })});
}

// --- Previews ---

namespace {
struct CarouselPreview : Component<CarouselPreview> {
    std::vector<std::string> cards;

    View body(Context& context) const {
        auto page = context.state(0);
        auto card = [](const std::string& words) {
            return text(words)
                .padding(25)
                .frame({.maxWidth = infinity, .minHeight = 160})
                .background(roundedRectangle(16).fill(CorvaneColor::surface));
        };
        // The negative padding takes back the screen's own margin, so that the row reaches both
        // edges as the carousel needs.
        return vstack({SnappyHStack<std::string>{.contentInset = 40,
                                                 .spacing = 15,
                                                 .selectedIndex = page,
                                                 .options = cards,
                                                 .content = card},
                       CorvanePaginationIndicator{.numberOfPages = int(cards.size()),
                                                  .currentPage = page(),
                                                  .activeColor = CorvaneColor::corvanePrimary,
                                                  .inactiveColor = CorvaneColor::onBackground.opacity(0.3)},
                       Fancy3DotsIndexView{.numberOfPages = int(cards.size()),
                                           .currentIndex = page(),
                                           .primaryColor = CorvaneColor::onBackground,
                                           .secondaryColor = CorvaneColor::onBackground.opacity(0.4)}})
            .padding(Edge::horizontal, -corvaneHorizontal);
    }
};
}  // namespace

// The second row has a single long card: it tests the growing height, and the plain dots vanish
// while the other indicator still shows its dash.
static const Preview carousel("Carousel", [] {
    return previewScreen(
        {CarouselPreview{.cards = {"Free entry", "Double points", "A cap"}},
         CarouselPreview{.cards = {"You get back half of your next entry fee if you lose a "
                                   "tournament with more than ten players before Sunday."}}});
});

}  // namespace corvane
