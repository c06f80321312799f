#pragma once

#include <string>

#include "Platform/UI/Drawing/Canvas.hpp"

// A word that can be tapped. It lights up under the mouse.
void DrawButton(platform::Canvas& canvas, const platform::Rect& frame, const platform::Color& color,
                const std::string& word);
