#include "engine/device/Window.h"
#include <SDL.h>
#include <algorithm>
#include <stdexcept>
#include <string>
#include "engine/device/App.h"
#include "engine/device/Keyboard.h"
#include "engine/device/WindowFingers.h"
#include "engine/device/WindowParts.h"

namespace engine {

static SDL_Window* window = nullptr;
static SDL_Point pictureSize{0, 0};
static bool wantsPicture = true;

static void RequireOfWindow(bool success, const char* what) {
    if (!success) throw std::runtime_error(std::string(what) + ": " + SDL_GetError());
}

/// The largest size of the same shape within that share of the room, but no larger than before.
static SDL_Point FitInto(SDL_Point size, const SDL_Rect& room, double share) {
    double scale = std::min({1.0, share * room.w / size.x, share * room.h / size.y});
    return {static_cast<int>(size.x * scale), static_cast<int>(size.y * scale)};
}

void Window::Open(int width, int height, bool isOffscreen) {
    pictureSize = {width, height};
    if (window) return SDL_SetWindowSize(window, width, height);
    if (isOffscreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");        // a finger is not a mouse as well,
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");        // nor the other way round
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the tap that fetches the window counts too
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");   // until the game says otherwise
    RequireOfWindow(SDL_InitSubSystem(SDL_INIT_VIDEO) == 0, "no video");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // it only shows pictures that were drawn elsewhere
    SDL_Point size = pictureSize;
    if (SDL_Rect room; !isOffscreen) {
        if (SDL_GetDisplayBounds(0, &room) == 0) pictureSize = FitInto(size, room, 1);   // sharp in full screen
        if (SDL_GetDisplayUsableBounds(0, &room) == 0) size = FitInto(size, room, 0.9);  // leaves room for the frame
    }
    window = SDL_CreateWindow("", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                              SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE);
    RequireOfWindow(window, "no window");
    RequireOfWindow(SDL_GL_CreateContext(window), "no OpenGL ES 3");
    SDL_GL_SetSwapInterval(isOffscreen ? 0 : 1);
    SDL_StopTextInput();  // until a field has the keyboard
}

int Window::Width() { return pictureSize.x; }
int Window::Height() { return pictureSize.y; }

static Vec2 PictureSize() { return {static_cast<float>(pictureSize.x), static_cast<float>(pictureSize.y)}; }

/// The picture as large as it fits, in the middle.
static Rect PictureWithin(int width, int height) {
    Vec2 room{static_cast<float>(width), static_cast<float>(height)}, picture = PictureSize();
    Vec2 size = picture * std::min(room.x / picture.x, room.y / picture.y);
    return {(room.x - size.x) / 2, (room.y - size.y) / 2, size.x, size.y};
}

Rect Window::ShownArea() {
    int width = 1, height = 1;
    SDL_GL_GetDrawableSize(window, &width, &height);
    return PictureWithin(width, height);
}

void Window::SetTitle(const std::string& title) { SDL_SetWindowTitle(window, title.c_str()); }

void Window::SetIcon(int width, int height, std::span<const std::byte> pixels) {
    SDL_Surface* icon = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32);
    if (!icon) return;
    for (int y = 0; y < height; ++y)
        std::ranges::copy(pixels.subspan(4 * width * (height - 1 - y), 4 * width),
                          static_cast<std::byte*>(icon->pixels) + y * icon->pitch);
    SDL_SetWindowIcon(window, icon);
    SDL_FreeSurface(icon);
}

void Window::SetFullScreen(bool isFull) { SDL_SetWindowFullscreen(window, isFull ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0); }

static void TakeEvent(const SDL_Event& event) {
    int width = 1, height = 1;  // of the window, which counts in other units than pixels on some screens
    SDL_GetWindowSize(window, &width, &height);
    WindowFingers::Hear(event, PictureWithin(width, height), PictureSize());
    switch (event.type) {
    case SDL_QUIT:
    case SDL_APP_TERMINATING: App::Close(); break;
    case SDL_WINDOWEVENT:
        wantsPicture = true;
        // What drawing goes to gets the window's new size only after a whole swap.
        if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED && WindowParts::CanShow()) SDL_GL_SwapWindow(window);
        break;
    case SDL_TEXTINPUT: Keyboard::Type(event.text.text); break;
    case SDL_KEYDOWN:
        if (event.key.keysym.sym == SDLK_BACKSPACE) Keyboard::Type("\b");
        if (event.key.repeat) break;
        if (event.key.keysym.sym == SDLK_RETURN || event.key.keysym.sym == SDLK_KP_ENTER) Keyboard::Type("\n");
        if (event.key.keysym.sym == SDLK_ESCAPE || event.key.keysym.sym == SDLK_AC_BACK) App::PressBack();
        if (event.key.keysym.sym == SDLK_F11)
            Window::SetFullScreen(!(SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN));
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

/// Since it was last asked for its size.
static bool IsResized() {
    const Rect before = Window::ShownArea();
    SDL_PumpEvents();
    return Window::ShownArea() != before;
}

void Window::Swap(std::span<const PixelBox> parts) {
    if (!WindowParts::CanShow()) SDL_GL_SwapWindow(window);
    else if (wantsPicture && IsResized()) return;  // parts beside what was drawn to would end the game
    else WindowParts::Show(parts);
    wantsPicture = false;
}

bool Window::ShowsParts() { return !wantsPicture && WindowParts::CanShow(); }

bool Window::WantsPicture() { return wantsPicture; }

}
