/*
 * Holds two outlines that fit themselves to the room they get, and three small controls: an arrow,
 * a round button for an amount, and a loading light. The outlines are computed from the corners
 * and middles of the room, so they scale with it while the radius stays fixed. Of the controls
 * only the loading light keeps state; the round button reads the caller's selection and reports
 * taps.
 */
#include "CorvaneSDK/Core/Components/Controls/Shapes.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"

namespace corvane {

// The path runs down the right side, bends into the middle line, follows it to the left and bends
// up again. With a radius of 20 in a room 100 high, the middle line is at 50 and each curve meets
// its side at 30. The radius has to fit into half the height and half the width.
Shape mirroredCornerRadius(double radius) {
    return Shape([radius](const Rect& room) {
        return Path()
            .move(room.at(UnitPoint::topTrailing))
            .tangentArc(room.at(UnitPoint::trailing), room.center(), radius)
            .tangentArc(room.at(UnitPoint::leading), room.at(UnitPoint::topLeading), radius)
            .line(room.at(UnitPoint::bottomLeading))
            .line(room.at(UnitPoint::bottomTrailing))
            .close();
    });
}

// Goes up the right side, around both upper corners and down the left side. The path is left open,
// because closing it would add the lower edge to the stroke.
Shape archedStrokePath(double radius) {
    return Shape([radius](const Rect& room) {
        return Path()
            .move(room.at(UnitPoint::bottomTrailing))
            .tangentArc(room.at(UnitPoint::topTrailing), room.at(UnitPoint::topLeading), radius)
            .tangentArc(room.at(UnitPoint::topLeading), room.at(UnitPoint::bottomLeading), radius)
            .line(room.at(UnitPoint::bottomLeading));
    });
}

View UpArrowSelectionIndicator::body(Context&) const {
    Shape arrow([](const Rect& room) {
        return Path()
            .move(room.at(UnitPoint::top))
            .line(room.at(UnitPoint::bottomTrailing))
            .line(room.at(UnitPoint::bottomLeading))
            .close();
    });
    // The same triangle is filled twice, so the gradient lies on a solid ground.
    return zstack({arrow.fill(CorvaneColor::onBackground), arrow.fill(CorvaneDivider::gradient())});
}

View CircularButton::body(Context&) const {
    // Only an equal amount counts as chosen: with 25 selected, the button for 25 has full strength
    // and the one for 100 has 0.6. The body never writes the selection, so the action has to do
    // that for the highlight to move.
    double strength = selected() == amount ? 1 : 0.6;
    return button(zstack({
                             circle().fill(CorvaneColor::surface.opacity(strength)),
                             text(NumberFormatter::withDollarSymbol(amount))
                                 .font(CorvaneFont::H5(Weight::medium))
                                 .foregroundColor(CorvaneColor::onSurface.opacity(strength))
                                 .lineLimit(1)
                                 .minimumScale(0.5)
                                 .padding(6),
                         })
                      .frame(60, 60),
                  [this] { action(amount); });
}

View ThreeDotLoadingIndicator::body(Context& context) const {
    auto lit = context.state(0);
    auto dot = [lit](int index) {
        return circle().fill(Color::gray).frame(20, 20).opacity(lit() == index ? 1 : 0.3);
    };
    // A step comes every 0.4 seconds and a fade takes as long, so one ends as the next begins. The
    // index goes 0, 1, 2 and back to 0, and the loop ends once the sleep returns false.
    return hstack({.spacing = 8}, {dot(0), dot(1), dot(2)})
        .animation(Animation::easeInOut(0.4), lit())
        .task([lit]() -> Async<> {
            while (co_await sleepFor(0.4)) lit = (lit() + 1) % 3;
        });
}

static const Preview shapes("Shapes", [] {
    auto amount = [](int dollars) {
        return CircularButton{
            .amount = dollars, .selected = Binding<Decimal>::constant(25), .action = nullptr};
    };
    return previewScreen({
        hstack({amount(10), amount(25), amount(100), amount(2500)}),
        ThreeDotLoadingIndicator{},
        UpArrowSelectionIndicator{}.frame(20, 12),
        mirroredCornerRadius(20).fill(CorvaneColor::corvanePrimary).frame({.height = 100}),
    });
});

}  // namespace corvane
