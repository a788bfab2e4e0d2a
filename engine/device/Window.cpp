#include "engine/device/Window.h"
#include <GLES3/gl3.h>
#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <string>
#include "engine/device/App.h"
#include "engine/device/Device.h"
#include "engine/device/Fingers.h"
#include "engine/device/Keyboard.h"
#include "engine/device/WindowFingers.h"
#include "engine/device/WindowParts.h"

namespace engine {

static SDL_Window* window = nullptr;
static SDL_Point pictureSize{0, 0}, windowSize{0, 0};  // in pixels; the second as the picture was fitted to it
static int highestPicture = 0;
static int wholePictures = 0;  // shown since something happened to the window

static void RequireOfWindow(bool success, const char* what) {
    if (!success) throw std::runtime_error(std::string(what) + ": " + SDL_GetError());
}

static Vec2 InNumbers(SDL_Point size) { return {static_cast<float>(size.x), static_cast<float>(size.y)}; }

/// Gives the picture the shape of the window, and no more pixels than that shows. A size that was only asked for waits:
/// until the window has it, its picture would be shown shifted and cut off.
static void FitPicture() {
    SDL_Point size;
    SDL_GL_GetDrawableSize(window, &size.x, &size.y);
    if ((size.x == windowSize.x && size.y == windowSize.y) || !WindowParts::HasSize(size.x, size.y)) return;
    windowSize = size;
    wholePictures = 0;
    // From an unfolded phone to the widest desktop. Beyond that rooms would end within the view.
    const double shape = std::clamp(1.0 * size.x / size.y, 1.04, 2.4);
    const double height = std::max(2.0, std::min({1.0 * size.y, size.x / shape, 1.0 * highestPicture}));
    const Vec2 before = InNumbers(pictureSize);
    pictureSize = {static_cast<int>(std::lround(height * shape)), static_cast<int>(std::lround(height))};
    const Vec2 now = InNumbers(pictureSize);
    Fingers::Scale({now.x / before.x, now.y / before.y});
    Device::Current().ShowOn(now);
}

void Window::Open(int width, int height, bool isOffscreen) {
    highestPicture = height;
    if (window) {
        SDL_SetWindowSize(window, width, height);
        return FitPicture();
    }
    pictureSize = windowSize = {width, height};
    if (isOffscreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");        // a finger is not a mouse as well,
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");        // nor the other way round
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the tap that fetches the window counts too
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");   // until the game says otherwise
    RequireOfWindow(SDL_InitSubSystem(SDL_INIT_VIDEO) == 0, "no video");
    // Without a display SDL draws offscreen by itself. Nobody would see the game, nor find out who has its folder.
    if (!SDL_GetHint(SDL_HINT_VIDEODRIVER) && std::string(SDL_GetCurrentVideoDriver()) == "offscreen")
        throw std::runtime_error("There is no display");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // it only shows pictures that were drawn elsewhere
    double scale = 1;
    if (SDL_Rect room; !isOffscreen && SDL_GetDisplayUsableBounds(0, &room) == 0)
        scale = std::min({scale, 0.9 * room.w / width, 0.9 * room.h / height});  // leaves room for the frame
    window = SDL_CreateWindow("", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, static_cast<int>(width * scale),
                              static_cast<int>(height * scale), SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE);
    RequireOfWindow(window, "no window");
    RequireOfWindow(SDL_GL_CreateContext(window), "no OpenGL ES 3");
    SDL_GL_SetSwapInterval(isOffscreen ? 0 : 1);
    SDL_StopTextInput();  // until a field has the keyboard
    FitPicture();
}

int Window::Width() { return pictureSize.x; }
int Window::Height() { return pictureSize.y; }

/// The picture as large as it fits, in the middle of the window, each of whose pixels counts that much.
static Rect PictureInWindow(float pixel) {
    Vec2 room = InNumbers(windowSize) * pixel, picture = InNumbers(pictureSize);
    Vec2 size = picture * std::min(room.x / picture.x, room.y / picture.y);
    return {(room.x - size.x) / 2, (room.y - size.y) / 2, size.x, size.y};
}

Rect Window::ShownArea() { return PictureInWindow(1); }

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

void Window::Clear() {
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

/// Until the next picture is there, systems show the last one shifted, or twice. In black nobody sees that.
void Window::SetFullScreen(bool isFull) {
    Clear();
    SDL_GL_SwapWindow(window);
    wholePictures = 0;
    SDL_SetWindowFullscreen(window, isFull ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

/// By its place, because some languages have letters on the upper row.
static char KeyAt(SDL_Scancode place) {
    for (SDL_Scancode one : {SDL_SCANCODE_1, SDL_SCANCODE_KP_1})
        if (place >= one && place < one + 10) return static_cast<char>('0' + (place - one + 1) % 10);
    return place == SDL_SCANCODE_BACKSPACE ? '\b' : ' ';
}

static void TakeEvent(const SDL_Event& event) {
    int units = 1, pixels = 1;  // of the window's width, which events count in other units on some screens
    SDL_GetWindowSize(window, &units, nullptr);
    SDL_GL_GetDrawableSize(window, &pixels, nullptr);
    WindowFingers::Hear(event, PictureInWindow(1.f * units / pixels), InNumbers(pictureSize));
    switch (event.type) {
    case SDL_QUIT:
    case SDL_APP_TERMINATING: App::Close(); break;
    case SDL_WINDOWEVENT: wholePictures = 0; break;
    case SDL_TEXTINPUT: Keyboard::Type(event.text.text); break;
    case SDL_KEYDOWN:
        if (event.key.keysym.sym == SDLK_a && (event.key.keysym.mod & KMOD_CTRL)) Keyboard::Type(Keyboard::SelectAll);
        if (event.key.keysym.sym == SDLK_BACKSPACE) Keyboard::Type("\b");
        if (event.key.repeat) break;
        Keyboard::Press(KeyAt(event.key.keysym.scancode));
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
    FitPicture();
    // Minimising and losing the focus are reported in either order, so only the outcome counts.
    Uint32 state = SDL_GetWindowFlags(window);
    static bool hadFocus = false;  // a new window gets it a little later, which is no loss
    bool hasFocus = state & SDL_WINDOW_INPUT_FOCUS;
    hadFocus = hadFocus || hasFocus;
    if (!App::IsQuitting()) App::Show(!(state & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN)), hasFocus || !hadFocus);
}

void Window::KeepScreenAwake() { SDL_DisableScreenSaver(); }

void Window::Swap(std::span<const PixelBox> parts) {
    if (!ShowsParts()) {
        SDL_GL_SwapWindow(window);
        ++wholePictures;
    } else if (WindowParts::HasSize(windowSize.x, windowSize.y)) {
        WindowParts::Show(parts);
    } else {
        wholePictures = 0;  // with another size, the rest of the picture is lost
    }
}

bool Window::ShowsParts() { return !WantsPicture() && WindowParts::CanShow(); }

/// What drawing goes to gets the window's new size only after a whole picture. Parts beside it would end the game, so
/// they wait for a second one.
bool Window::WantsPicture() { return wholePictures < (WindowParts::CanShow() ? 2 : 1); }

}
