#pragma once
#include <memory>
#include "engine/core/math/Color.h"
#include "engine/core/math/Rect.h"
#include "engine/core/math/Vec2.h"
#include "engine/render/fwd.h"
#include "engine/render/gl/PixelBoxes.h"

namespace engine {

/// What the graphics device is to do, in order. Mostly it does so at once. What makes up the screen's picture waits
/// until all of it is known: when that is what the device did last, the picture is there already.
class DrawQueue {
public:
    struct Order {
        const RenderTarget* target;
        Rect area;                          // of the target, in pixels
        Color color{};                      // the area is cleared to it, unless something else is to be done:
        std::unique_ptr<QuadBuffer> quads;  // to be drawn into the area
        Vec2 halfView{1, 1};                // half of what the area shows, in the units of the quads
        unsigned copy = 0;                  // the texture that the area is copied to

        bool operator==(const Order& other) const;
    };

    static void Add(Order order);
    static std::unique_ptr<QuadBuffer> TakeBuffer();  // an empty one
    static void GiveBack(std::unique_ptr<QuadBuffer> buffer);

    static void BeginPicture();
    static bool FinishPicture(const RenderTarget& picture);  // false: it was there already
    static void CatchUp();                                   // does what waits, for those who need its pixels now
    /// Whatever the device holds has changed, so that the same orders may give another picture.
    static void Distrust() { isTrusted = false; }
    static bool IsTrusted() { return isTrusted; }

    // Of the last picture.
    static int DrawCalls();
    static float DrawnPixels();             // a pixel counts as often as something is drawn there, in whatever target
    static const PixelBoxes& DrawnParts();  // the rest was there already

private:
    static inline bool isTrusted = false;
};

}
