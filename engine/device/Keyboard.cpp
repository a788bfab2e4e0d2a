#include "engine/device/Keyboard.h"
#include <SDL_keyboard.h>
#include <utility>

namespace engine {

static bool isKeyboardOpen = false;
static std::string typedText;
static char waitingKey = 0, pressedKey = 0;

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

char Keyboard::Pressed() { return pressedKey; }

void Keyboard::Press(char key) {
    if (!isKeyboardOpen && (!waitingKey || waitingKey == ' ')) waitingKey = key;
}

void Keyboard::BeginFrame() { pressedKey = std::exchange(waitingKey, 0); }

}
