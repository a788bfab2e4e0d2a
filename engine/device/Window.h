#pragma once
#include <cstddef>
#include <span>
#include <string>
#include "engine/core/math/PixelBox.h"
#include "engine/core/math/Rect.h"

namespace engine {

/// The window with its OpenGL ES 3 context, which is current on the main thread as soon as it is open. The game's
/// picture, and with it the device's screen, take the shape that the window has, whenever that changes. Only a shape
/// that no screen has leaves black bars.
class Window {
public:
    /// Smaller where the display has no room for it. The picture never gets higher, as larger windows would only make
    /// it slower. Offscreen works without a display and never waits for one. There is one window: again, it gets
    /// another size.
    static void Open(int width, int height, bool isOffscreen);
    static int Width();  // of the picture, in pixels
    static int Height();
    static Rect ShownArea();  // where the picture lies in the window, in the window's pixels
    static void SetTitle(const std::string& title);
    static void SetIcon(int width, int height, std::span<const std::byte> pixels);  // RGBA, the lowest row first
    static void SetFullScreen(bool isFull);                                         // F11 switches it too
    /// Makes it black, before each whole picture. Some systems notice the window's new size only when something is
    /// drawn, and would show a picture shifted.
    static void Clear();
    /// Shows what was drawn: all of it, or only these pixels of the window, where it shows parts.
    static void Swap(std::span<const PixelBox> parts);
    static bool ShowsParts();       // the rest of what was drawn last is still there
    static bool WantsPicture();     // it was just resized, uncovered or the like
    static void KeepScreenAwake();  // however long nobody touches it

    static void TakeEvents(bool wait);  // from the system; when waiting, at least one
};

}
