#include "engine/render/DebugLine.h"
#include <vector>
#include "engine/core/math/Color.h"
#include "engine/render/gl/Batch.h"

namespace engine {

#ifdef DEVELOPMENT

struct WaitingLine {
    Vec2 a, b;
    Color color;
};
static std::vector<WaitingLine> waitingLines;

void DebugLine(Vec2 a, Vec2 b, const Color& color) { waitingLines.push_back({a, b, color}); }

void DrawDebugLines(Batch& batch, float width) {
    batch.Begin({}, nullptr);
    for (const auto& [a, b, color] : waitingLines) {
        Vec2 along = (b - a).Normalized() * (width / 2), across{-along.y, along.x};
        batch.Quad({a - across, b - across, a + across, b + across}, {}, nullptr, color);
    }
}

void ForgetDebugLines() { waitingLines.clear(); }

#else

void DebugLine(Vec2, Vec2, const Color&) {}
void DrawDebugLines(Batch&, float) {}
void ForgetDebugLines() {}

#endif

}
