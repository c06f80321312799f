/*
 * Checks that the number of pixels is read from the header of an image file before anything is
 * unpacked. Small samples of several formats are decoded from base64 and measured whole and cut
 * short. A tiny file that claims a huge picture then shows why the count matters: Picture::decode
 * has to turn it down.
 */
#include "Platform/UI/Drawing/BitmapHeader.hpp"

#include <gtest/gtest.h>

#include "Platform/UI/Drawing/Picture.hpp"
#include "Platform/Values/Encoding.hpp"

using namespace platform;

namespace {

std::string bytes(const char* base64) {
    auto decoded = base64Decoded(base64).value();
    return {decoded.begin(), decoded.end()};
}

// Red rectangles of 7 by 5 pixels.
constexpr auto png =
    "iVBORw0KGgoAAAANSUhEUgAAAAcAAAAFAQMAAACzVGSbAAAAA1BMVEX/"
    "AAAZ4gk3AAAAC0lEQVQI12NggAEAAAoAAef42voAAAAASUVORK5CYII=";
constexpr auto jpeg =
    "/9j/4AAQSkZJRgABAQAAAQABAAD/2wBDAP//////////////////////////////////////////////////////////////////////"
    "////////"
    "////////wAALCAAFAAcBAREA/8QAFAABAAAAAAAAAAAAAAAAAAAAAv/EABQQAQAAAAAAAAAAAAAAAAAAAAD/2gAIAQEAAD8AL//Z";
constexpr auto gif = "R0lGODlhBwAFAPAAAP8AAAAAACH5BAAAAAAALAAAAAAHAAUAAAIFhI+puwUAOw==";
constexpr auto webp =
    "UklGRjwAAABXRUJQVlA4IDAAAADQAQCdASoHAAUAAgA0JaACdLoB+AADsAD+8MQL/yC5YXXI1/8gP+QH/ID/+PIAAAA=";
constexpr auto losslessWebp = "UklGRhwAAABXRUJQVlA4TA8AAAAvBgABAAcQ/Y/+ByKi/wEA";

TEST(BitmapHeaderTest, TellsTheSizeOfEachKindAndIsContentWithHalfAFile) {
    for (auto picture : {png, jpeg, gif, webp, losslessWebp}) {
        std::string data = bytes(picture);
        // 7 times 5 pixels.
        EXPECT_EQ(pixelCount(data), 35u) << picture;
        // Tries each shorter beginning, down to none; the result doesn't matter, just that reading
        // stays within the data.
        for (std::size_t size = 0; size < data.size(); size++)
            pixelCount(std::string_view(data).substr(0, size));
    }
    EXPECT_EQ(pixelCount("BM of another kind"), std::nullopt);
}

// 64 million red pixels in 2,504 bytes, nearly all of which repeat.
std::string largeSquare() {
    std::string data = bytes(
        "UklGRsAJAABXRUJQVlA4TLMJAAAvP9/PBwcQ/Y/+B01IkOD/7faISL0lIEn6/5+M6H8CBeLvP4qIjP/857///vvv"
        "v//+++8///nPf//9999///3333/+899///3333///fef//znv//++++///777z//+e+///7777///vvPf/7z");
    // Each piece is decoded by itself because its padding ends a base64 text. It yields 5 bytes,
    // so the loop adds 2,355 of the 2,504.
    for (int i = 0; i < 471; i++) data += bytes("33///fc=");
    return data + bytes("33///ec///3333///ffff///DAA=");
}

TEST(BitmapHeaderTest, ASmallFileMayNotUnfoldToGigabytes) {
    // At four bytes a pixel this would unfold to 256 MB.
    EXPECT_EQ(pixelCount(largeSquare()), 64'000'000u);
    EXPECT_EQ(Picture::decode(largeSquare()), nullptr);
}

}  // namespace
