/*
 * Encodes the link with libqrencode and draws the dark modules as one path that scales with its
 * room. The background shows through for the light modules and the margin. If the library returns
 * no code, as for a link that is too long, a cross takes its place.
 */
#include "CorvaneSDK/Core/Components/Images/QRCode.hpp"

#include <qrencode.h>

#include <cmath>

#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/UI/Views.hpp"

namespace corvane {

View QRCode::body(Context&) const {
    // Version 0 lets the library choose the smallest code that fits. The shape below holds a share
    // of it, so QRcode_free runs only after the last copy of that is gone.
    std::shared_ptr<::QRcode> code(QRcode_encodeString8bit(url.c_str(), 0, QR_ECLEVEL_M), QRcode_free);
    if (!code) return symbol("xmark.circle").resizable().scaledToFit();
    Shape modules([code](const Rect& room) {
        constexpr int margin = 4;  // readers need it to find the code
        // A code 21 modules wide counts as 29 with both margins, so a room of 290 gives 10 to
        // each.
        double side = std::min(room.width, room.height) / (code->width + 2 * margin);
        Path path;
        for (int y = 0; y < code->width; ++y)
            for (int x = 0; x < code->width; ++x) {
                // Rows follow one another in data, a byte for each module, and the lowest bit
                // tells dark from light.
                if (!(code->data[y * code->width + x] & 1)) continue;
                Point corner = room.origin() + Point{double(x + margin), double(y + margin)} * side;
                path.move(corner)
                    .line(corner + Point{side, 0})
                    .line(corner + Point{side, side})
                    .line(corner + Point{0, side})
                    .close();
            }
        return path;
    });
    return modules.fill(foregroundColor).background(backgroundColor).aspectRatio(1, ContentMode::fit);
}

static const Preview code("QR code", [] {
    return previewScreen({
        QRCode{.url = "https://example.com/referral?code=1234567890&referredByDisplayName=Ann"},
        QRCode{.url = "https://example.com",
               .backgroundColor = CorvaneColor::background,
               .foregroundColor = CorvaneColor::onBackground}
            .frame(150, 150),
    });
});

}  // namespace corvane
