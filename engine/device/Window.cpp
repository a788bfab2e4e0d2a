#include "engine/device/Window.h"
#include <SDL.h>
#include <algorithm>
#include <stdexcept>
#include <string>
#include "engine/device/App.h"
#include "engine/device/Keyboard.h"
#include "engine/device/WindowFingers.h"

namespace engine {

static SDL_Window* window = nullptr;

static void RequireOfWindow(bool success, const char* what) {
    if (!success) throw std::runtime_error(std::string(what) + ": " + SDL_GetError());
}

/// The largest of the same shape that the display has room for.
static void FitOnDisplay(int& width, int& height) {
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) != 0) return;
    double scale = std::min({1.0, static_cast<double>(room.w) / width, static_cast<double>(room.h) / height});
    width = static_cast<int>(width * scale), height = static_cast<int>(height * scale);
}

void Window::Open(int width, int height, bool isOffscreen) {
    if (window) return SDL_SetWindowSize(window, width, height);
    if (isOffscreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");       // a finger is not a mouse as well,
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");       // nor the other way round
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");  // until the game says otherwise
    RequireOfWindow(SDL_InitSubSystem(SDL_INIT_VIDEO) == 0, "no video");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // it only shows pictures that were drawn elsewhere
    if (!isOffscreen) FitOnDisplay(width, height);
    window = SDL_CreateWindow("", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, SDL_WINDOW_OPENGL);
    RequireOfWindow(window, "no window");
    RequireOfWindow(SDL_GL_CreateContext(window), "no OpenGL ES 3");
    SDL_GL_SetSwapInterval(isOffscreen ? 0 : 1);
    SDL_StopTextInput();  // until a field has the keyboard
}

int Window::Width() {
    int width = 0;
    SDL_GL_GetDrawableSize(window, &width, nullptr);
    return width;
}

int Window::Height() {
    int height = 0;
    SDL_GL_GetDrawableSize(window, nullptr, &height);
    return height;
}

static void TakeEvent(const SDL_Event& event) {
    int width = 1, height = 1;  // of the window, which counts in other units than its picture on some screens
    SDL_GetWindowSize(window, &width, &height);
    WindowFingers::Hear(event, {static_cast<float>(width), static_cast<float>(height)},
                        {static_cast<float>(Window::Width()), static_cast<float>(Window::Height())});
    switch (event.type) {
    case SDL_QUIT:
    case SDL_APP_TERMINATING:
        App::Show(false, false);  // so that the game saves
        App::Quit();
        break;
    case SDL_TEXTINPUT: Keyboard::Type(event.text.text); break;
    case SDL_KEYDOWN:
        if (event.key.keysym.sym == SDLK_BACKSPACE) Keyboard::Type("\b");
        if (event.key.repeat) break;
        if (event.key.keysym.sym == SDLK_RETURN || event.key.keysym.sym == SDLK_KP_ENTER) Keyboard::Type("\n");
        if (event.key.keysym.sym == SDLK_ESCAPE || event.key.keysym.sym == SDLK_AC_BACK) App::PressBack();
        break;
    default: break;
    }
}

/// A minimised window does not hear the mouse button go up. SDL then takes it for held and drops the next press,
/// so that one is read off the system's own state.
static void RecoverMousePress() {
    static bool mayHaveMissedRelease = false;
    int x = 0, y = 0;
    const bool seemsDown = SDL_GetMouseState(&x, &y) & SDL_BUTTON_LMASK;
    mayHaveMissedRelease = seemsDown && (mayHaveMissedRelease || App::IsPaused());
    if (!mayHaveMissedRelease) return;
    if (!(SDL_GetGlobalMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK)) return WindowFingers::ExpectLostPress();
    if (!WindowFingers::IsPressExpected() || App::IsPaused() || SDL_GetMouseFocus() != window) return;
    SDL_Event press{};
    press.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .state = SDL_PRESSED, .x = x, .y = y};
    TakeEvent(press);
    mayHaveMissedRelease = false;
}

void Window::TakeEvents(bool wait) {
    SDL_Event event;
    if (wait && SDL_WaitEvent(&event)) TakeEvent(event);
    while (SDL_PollEvent(&event)) TakeEvent(event);
    RecoverMousePress();
    // Minimising and losing the focus are reported in either order, so only the outcome counts.
    Uint32 state = SDL_GetWindowFlags(window);
    static bool hadFocus = false;  // a new window gets it a little later, which is no loss
    bool hasFocus = state & SDL_WINDOW_INPUT_FOCUS;
    hadFocus = hadFocus || hasFocus;
    if (!App::IsQuitting()) App::Show(!(state & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN)), hasFocus || !hadFocus);
}

void Window::KeepScreenAwake() { SDL_DisableScreenSaver(); }

void Window::Swap() { SDL_GL_SwapWindow(window); }

}
