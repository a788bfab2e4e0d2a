#include "engine/device/Keyboard.h"
#include <SDL_keyboard.h>
#include <utility>

namespace engine {

static bool isKeyboardOpen = false;
static std::string typedText;

void Keyboard::Open() {
    isKeyboardOpen = true;
    typedText.clear();
    SDL_StartTextInput();
}

void Keyboard::Close() {
    isKeyboardOpen = false;
    SDL_StopTextInput();
}

bool Keyboard::IsOpen() { return isKeyboardOpen; }

void Keyboard::Type(std::string_view text) {
    if (isKeyboardOpen) typedText += text;
}

std::string Keyboard::TakeTyped() { return std::exchange(typedText, {}); }

}
