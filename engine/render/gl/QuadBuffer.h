#pragma once
#include <cstdint>
#include <vector>
#include "engine/core/math/Rect.h"
#include "engine/core/math/Vec2.h"
#include "engine/render/fwd.h"
#include "engine/render/gl/PixelBoxes.h"
#include "engine/render/gl/Shaders.h"

namespace engine {

/// What masks do to quads. The device remembers which pixels masks cover until a new shape begins.
enum class Masking : uint8_t {
    None,
    Begin,  // the quad is a mask's shape, and the first of a new one
    Add,    // it belongs to the shape as well
    Inside,
    Outside  // seen only outside the mask
};

/// Quads on their way to the graphics device, which gets neighbours of equal look in one call. Everything is
/// a quad, a triangle too, so one fixed list of indices serves all.
class QuadBuffer {
public:
    struct Vertex {
        Vec2 place, corner;
        uint16_t tint[4];   // 32767 is 1, multiplied by alpha
        int16_t effect[4];  // what the program wants to know besides
    };
    struct Look {
        unsigned texture;
        Blend blend;
        Masking masking;
        unsigned light = 0;  // a texture over the whole target that falls on the quads; 0: they stay as they are
        bool operator==(const Look&) const = default;
    };

    /// The four corners of one more quad, to be filled in.
    Vertex* Add(const Look& look, Program program) {
        if (count + 4 > static_cast<int>(vertices.size())) Grow();
        if (runs.empty() || runs.back().look != look || look.masking == Masking::Begin)
            runs.push_back({look, program, count, 0});
        Run& run = runs.back();
        run.program = std::max(run.program, program);
        run.count += 4;
        count += 4;
        return &vertices[count - 4];
    }

    /// All of them, into the target, which is bound. Only the pixels of the box, to which the device keeps by itself,
    /// can be read as what lies below.
    void Draw(const RenderTarget& target, Vec2 halfView, const PixelBox& box) const;
    /// Without those beside the box. The quads fill this area of the target.
    void DrawWithin(const PixelBox& box, const RenderTarget& target, const Rect& area, Vec2 halfView) const;
    void Clear();

    bool IsEmpty() const { return runs.empty(); }
    bool operator==(const QuadBuffer& other) const;  // whether it draws the same
    int DrawCalls() const { return static_cast<int>(runs.size()); }
    float Cover(Vec2 halfView) const;  // how many times its quads would fill the view

    void ListTextures(std::vector<unsigned>& textures) const;  // lights too
    bool IsLitBy(const RenderTarget& light) const;
    /// Adds the pixels of the area that may look otherwise than after the last one, but gives up once there are too
    /// many. The changed textures show something else than they did then.
    void FindChanges(const QuadBuffer& last, const std::vector<unsigned>& changedTextures, const Rect& area,
                     Vec2 halfView, int64_t tooMany, PixelBoxes& changes) const;

private:
    struct Run {
        Look look;
        Program program;
        int first, count;
        bool operator==(const Run&) const = default;
    };

    std::vector<Vertex> vertices;  // its size only grows; `count` says how many are in use
    int count = 0;
    std::vector<Run> runs;

    void Grow();
    PixelBox BoxOf(int quad, const Rect& area, Vec2 halfView) const;
};

}
