#include "CorvaneSDK/Core/Components/Messages/StepCardView.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View StepCardView::body(Context&) const {
    return vstack({.alignment = HorizontalAlignment::leading, .spacing = 16},
                  {
                      text(step.step)
                          .font(CorvaneFont::H5(Weight::bold))
                          .lineLimit(1)
                          .minimumScale(0.5)
                          .frame(44, 44)
                          .background(roundedRectangle(12).stroke(CorvaneColor::onSurfaceBorder, 1))
                          .padding(Edge::top, 24)
                          .padding(Edge::leading, 16),
                      spacer(0),
                      text(step.text)
                          .font(CorvaneFont::body(Weight::regular))
                          .lineLimit(5)
                          .minimumScale(0.6)
                          .padding(16),
                  })
        .foregroundColor(CorvaneColor::onSurface)
        .frame(200, 250, Alignment::leading)
        .background(CorvaneColor::surfaceDim)
        .clipShape(roundedRectangle(24));
}

static const Preview stepCards("Step cards", [] {
    return previewScreen({
        StepCardView{.step = {.step = "1", .text = "Pick a game."}},
        StepCardView{.step = {.step = "2",
                              .text =
                                  "Play nine innings before the tournament ends. Your best score counts, so "
                                  "play as often as you like."}},
    });
});

}  // namespace corvane
