#include "engine/device/WindowFingers.h"
#include <SDL_events.h>
#include <algorithm>
#include <utility>
#include <vector>
#include "engine/device/Fingers.h"

namespace engine {

namespace {

struct Touch {
    SDL_TouchID device;
    SDL_FingerID finger;
    int number;
};
std::vector<Touch> touchesDown;
bool isPressExpected = false;

int SmallestFreeFinger() {
    int number = 0;
    auto isUsed = [&](const Touch& touch) { return touch.number == number; };
    while (!Fingers::IsFree(number) || std::any_of(touchesDown.begin(), touchesDown.end(), isUsed)) ++number;
    return number;
}

void HearTouch(const SDL_TouchFingerEvent& event, FingerAction action, Vec2 position) {
    auto touch = std::find_if(touchesDown.begin(), touchesDown.end(), [&](const Touch& touch) {
        return touch.device == event.touchId && touch.finger == event.fingerId;
    });
    if (touch == touchesDown.end()) {
        if (action != FingerAction::Down) return;
        touch = touchesDown.insert(touch, {event.touchId, event.fingerId, SmallestFreeFinger()});
    }
    Fingers::FeedLatest({touch->number, action, position});
    if (action == FingerAction::Up) touchesDown.erase(touch);
}

}

void WindowFingers::ExpectLostPress() { isPressExpected = true; }
bool WindowFingers::IsPressExpected() { return isPressExpected; }

void WindowFingers::Hear(const SDL_Event& event, const Rect& shown, Vec2 pixels) {
    auto inPicture = [&](float x, float y) {
        return Vec2{(x - shown.x) / shown.width * pixels.x, (1 - (y - shown.y) / shown.height) * pixels.y};
    };
    auto hearTouch = [&](FingerAction action) {  // touches come as shares of the window
        Vec2 window = shown.Center() * 2;
        HearTouch(event.tfinger, action, inPicture(event.tfinger.x * window.x, event.tfinger.y * window.y));
    };
    auto hearMouse = [&](FingerAction action, int x, int y) {
        Fingers::FeedLatest({Fingers::Mouse, action, inPicture(static_cast<float>(x), static_cast<float>(y))});
    };
    switch (event.type) {
    case SDL_MOUSEBUTTONDOWN:
        if (event.button.button != SDL_BUTTON_LEFT) break;
        isPressExpected = false;
        hearMouse(FingerAction::Down, event.button.x, event.button.y);
        break;
    case SDL_MOUSEMOTION: hearMouse(FingerAction::Move, event.motion.x, event.motion.y); break;
    case SDL_MOUSEBUTTONUP:
        if (event.button.button != SDL_BUTTON_LEFT) break;
        if (std::exchange(isPressExpected, false)) hearMouse(FingerAction::Down, event.button.x, event.button.y);
        hearMouse(FingerAction::Up, event.button.x, event.button.y);
        break;
    case SDL_FINGERDOWN: hearTouch(FingerAction::Down); break;
    case SDL_FINGERMOTION: hearTouch(FingerAction::Move); break;
    case SDL_FINGERUP: hearTouch(FingerAction::Up); break;
    default: break;
    }
}

}
