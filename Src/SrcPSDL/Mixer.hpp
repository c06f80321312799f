#pragma once

#include <string>

// Eight sounds at a time. Without a sound device the game is silent, and nothing else changes.

void PA_Open();
void PA_Close();

// One of the game's folder "Sounds", without its ending. When all channels are taken it isn't heard. Throws when there
// is no such sound.
void PA_Play(const std::string& name);
// Goes on and on, until there is silence.
void PA_Murmur(const std::string& name);
void PA_Silence();
