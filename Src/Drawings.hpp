#pragma once

#include <cairo.h>

#include <filesystem>
#include <map>
#include <memory>
#include <string>

#include "Platform/UI/Drawing/Picture.hpp"

// An SVG drawing that says by its view box where it belongs. It is painted when it is first seen, in the pixels that it
// then covers, and from then on copied.
class Drawing final : public platform::Picture {
 public:
    // Of a large one only the part that can be seen is ever painted.
    explicit Drawing(std::string svg, bool isMirrored = false);
    Drawing(std::string svg, const platform::Rect& seen);

    const platform::Rect& frame() const { return room; }
    platform::Size size() const override { return room.size(); }
    void draw(cairo_t* context, const platform::Rect& frame, const platform::Color::Components*,
              platform::Tinting) const override;

 private:
    void paint(double scale) const;

    std::string svg;
    bool isMirrored = false;
    platform::Rect room;
    mutable std::shared_ptr<cairo_surface_t> pixels;
    mutable double scale = 0;
};

// Drawings in the game's points that go on beyond its own surface, up to the edges of every window.
class Scenery {
 public:
    explicit Scenery(std::filesystem::path folder) : folder(std::move(folder)) {}

    const std::shared_ptr<const Drawing>& operator[](const std::string& name);

 private:
    std::filesystem::path folder;
    platform::Rect seen;
    std::map<std::string, std::shared_ptr<const Drawing>> drawings;
};
