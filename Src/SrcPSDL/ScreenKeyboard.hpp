#pragma once

#include <functional>

// On devices whose keyboard is on the screen: shows it, and gives the script an Enter when the player puts it
// away.
void PK_ShowScreenKeyboard();

// Calls back when the screen's keyboard is put away. There is one observer: a new one replaces it.
void StartKeyboardObserver(std::function<void()> hidden);
void SetKeyboardHiddenCallback(std::function<void()> hidden);
void StopKeyboardObserver();
