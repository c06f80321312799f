/*
 * Checks which data becomes a picture, that photos are turned upright, and that small files with
 * huge claims are turned down. Test photos are made on the spot: target() and unfinished() encode
 * them, then bytes are inserted or overwritten to give them an orientation, a false size or
 * repeated scans. What was decoded is judged by its reported size and, after drawing to a surface,
 * by single pixels.
 */
#include "Platform/UI/Drawing/Picture.hpp"

#include <gtest/gtest.h>
#include <turbojpeg.h>

#include "Platform/UI/Drawing/Canvas.hpp"
#include "Platform/UI/Drawing/JPEG.hpp"
#include "Platform/UI/Drawing/Surface.hpp"

using namespace platform;

namespace {

Surface drawn(const Picture::Ref& picture) {
    Rect frame({}, picture->size());
    Canvas canvas(frame);
    canvas.picture(picture, frame);
    Surface surface(frame.size(), 1);
    surface.show(canvas.finish());
    return surface;
}

// White, with a red square in the first corner.
Picture::Ref target(int width, int height) {
    std::vector<std::uint32_t> colors(std::size_t(width) * std::size_t(height), 0xFFFFFFFF);
    // At a height of 200 the square is 80 pixels a side.
    for (int y = 0; y < height * 2 / 5; ++y)
        std::fill_n(colors.begin() + y * width, height * 2 / 5, 0xFFFF0000);
    return Picture::pixels(width, height, colors);
}

// Cameras store what they saw, and beside it how they were held.
TEST(PictureTest, PhotosStandUprightInEachSize) {
    using namespace std::string_literals;
    constexpr int width = 400, height = 200;
    const std::string photo = jpegData(*target(width, height), Size(width, height), 95);
    // Where the red corner ends up for the orientations 1 to 8. The first four entries also serve
    // as the points to look at.
    const UnitPoint corners[] = {
        UnitPoint::topLeading, UnitPoint::topTrailing, UnitPoint::bottomTrailing, UnitPoint::bottomLeading,
        UnitPoint::topLeading, UnitPoint::topTrailing, UnitPoint::bottomTrailing, UnitPoint::bottomLeading};
    for (int held = 1; held <= 8; ++held) {
        // An Exif segment with one entry, the orientation. Its length of 0x22 is 34 bytes: 2 for
        // itself, 6 for the name, 8 for the header, 2 for the count, 12 for the entry and 4 for
        // the end. The s suffix keeps the zero bytes.
        const std::string exif =
            "\xFF\xE1\0\x22"
            "Exif\0\0"
            "MM\0\x2A\0\0\0\x08"
            "\0\x01"
            "\x01\x12\0\x03\0\0\0\x01\0"s +
            char(held) +
            "\0\0"
            "\0\0\0\0"s;
        for (Size room : {Size(infinity, infinity), Size(50, 50)}) {
            // The segment has to follow the two bytes that open a JPEG.
            auto picture = Picture::decode(photo.substr(0, 2) + exif + photo.substr(2), room);
            ASSERT_TRUE(picture) << held;
            // From 5 on the photo lies on its side, so width and height change places. A small
            // room may reduce the pixels decoded, but not the size reported.
            EXPECT_EQ(picture->size(), held < 5 ? Size(width, height) : Size(height, width)) << held;
            const Surface seen = drawn(picture);
            for (int corner = 0; corner < 4; ++corner) {
                const Point at = Rect({}, picture->size()).inset(30).at(corners[corner]);
                // Blue is 0 in red and 255 in white; 80 leaves room for the losses of JPEG.
                const auto blue = seen.pixels()[int(at.y) * seen.stride() / 4 + int(at.x)] & 0xFF;
                EXPECT_EQ(blue < 80, corners[corner] == corners[held - 1]) << held << ", corner " << corner;
            }
        }
    }
}

// From outside come photos only.
TEST(PictureTest, WhatIsNoPhotoIsNoPicture) {
    for (const char* data : {"", "no picture", "\x89PNG\r\n\x1a\n", "\xFF\xD8", "GIF89a\1\0\1\0",
                             "<svg xmlns='http://www.w3.org/2000/svg' width='24' height='12'/>"})
        EXPECT_EQ(Picture::decode(data), nullptr) << data;
    EXPECT_EQ(Picture::load("no/such/file.png"), nullptr);
    EXPECT_EQ(Picture::symbol("../../passwd"), nullptr);
}

// A photo of that many pixels a side, of which all but the first few are missing.
std::string unfinished(int side, int flags) {
    constexpr int drawn = 16;
    const std::vector<unsigned char> grey(drawn * drawn * 4, 0x80);
    std::unique_ptr<void, decltype(&tjDestroy)> encoder(tjInitCompress(), &tjDestroy);
    unsigned char* data = nullptr;
    unsigned long size = 0;
    tjCompress2(encoder.get(), grey.data(), drawn, 0, drawn, TJPF_BGRX, &data, &size, TJSAMP_444, 50, flags);
    std::string photo(data, data + size);
    tjFree(data);
    // The frame header starts with FF C2 in a progressive file and with FF C0 in a baseline one.
    const auto frame = photo.find(flags & TJFLAG_PROGRESSIVE ? "\xFF\xC2" : "\xFF\xC0");
    // Height lies 5 bytes after the marker and width 7, high byte first: 6000 becomes 0x17 0x70.
    for (auto at : {frame + 5, frame + 7}) photo[at] = char(side >> 8), photo[at + 1] = char(side);
    return photo;
}

TEST(PictureTest, ASmallFileCannotTakeGigabytesOrMinutes) {
    const Size room(100, 100);
    // 36 million pixels are accepted and 49 million refused, even though the result needs just 100
    // by 100.
    EXPECT_TRUE(Picture::decode(unfinished(6000, 0), room));
    EXPECT_FALSE(Picture::decode(unfinished(7000, 0), room));

    // Each repetition of the last step costs 14 bytes, and a look at every pixel.
    std::string photo = unfinished(4000, TJFLAG_PROGRESSIVE);
    EXPECT_TRUE(Picture::decode(photo, room));
    // From the start of the last scan to the end of the file, end marker included.
    const std::string step = photo.substr(photo.rfind("\xFF\xDA"));
    // Overwrites the end marker with a further scan that brings its own, so the file stays well
    // formed. 2000 rounds add some 28,000 bytes, but ask for 2000 passes over 16 million pixels.
    for (int i = 0; i < 2000; ++i) photo.replace(photo.size() - 2, 2, step);
    EXPECT_FALSE(Picture::decode(photo, room));
}

}  // namespace
