#pragma once

namespace engine {

/// The window with its OpenGL ES 3 context, which is current on the main thread as soon as it is open.
class Window {
public:
    /// Smaller where the display has no room for it. Offscreen works without a display and never waits for one.
    /// There is one window: again, it gets another size.
    static void Open(int width, int height, bool isOffscreen);
    static int Width();  // of the picture, in pixels
    static int Height();
    static void Swap();             // shows what was drawn
    static void KeepScreenAwake();  // however long nobody touches it

    static void TakeEvents(bool wait);  // from the system; when waiting, at least one
};

}
