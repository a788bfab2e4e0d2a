#pragma once
#include <memory>
#include <optional>
#include <vector>
#include "engine/core/LentList.h"
#include "engine/core/math/Box.h"
#include "engine/core/math/Color.h"
#include "engine/core/math/Rect.h"
#include "engine/core/math/Vec2.h"
#include "engine/render/Liquid.h"
#include "engine/render/fwd.h"
#include "engine/render/gl/QuadBuffer.h"
#include "engine/scene/Matrix.h"

namespace engine {

/// The part of the world that a picture shows.
struct View {
    Vec3 place;       // its middle, and the depth that `near` and `far` count from
    Vec2 half{1, 1};  // half its size, in units; a negative height turns it over
    float near = -1e30f, far = 1e30f;
    float pixelsPerUnit = 1;
    std::optional<Rect> area;  // of the target that it fills, in pixels; else all of it
};

/// Takes the quads of one renderer after the other and draws neighbours of equal texture, material
/// and mask in one call. The renderer's place, material and mask are known here already.
class Batch {
public:
    /// Lower left, lower right, upper left, upper right. No texture draws the plain colour.
    void Quad(const Vec2 (&corners)[4], const Vec2 (&uv)[4], const Texture* texture, const Color& color);
    void Triangles(const Mesh& mesh);

    /// Whether something of this size may be in the picture, when it stands at this point of the world.
    bool MaySee(const Vec3& at, float size) const;

    void GoToWorld();  // what follows counts from the world's origin, at the renderer's depth
    bool IsMeasuring() const { return !buffer; }  // asks only where things lie
    float PixelsPerUnit() const;                  // of the renderer's own units

    /// What follows is cut to the liquid's surface, until the next renderer.
    void Fill(const Liquid& liquid);
    /// What follows is cut to this part of the world, until the next renderer.
    void ClipTo(const Rect& area);

    // For those who make pictures.
    Batch(const View& view, const RenderTarget& target);
    ~Batch();
    Batch(const Batch&) = delete;
    Batch& operator=(const Batch&) = delete;

    void Add(const Renderer& renderer);
    void Begin(const Matrix& place, const Material* material);
    void LightBy(const Texture* map);  // what follows; the map lies over the whole target. Null: nothing changes it
    void Flush();                      // draws everything into the target; nothing can follow

    /// One that draws nothing and only finds out where the quads lie.
    static Box Measure(const Renderer& renderer, const Matrix& place);

private:
    struct Corner;

    Batch();
    void Join(const Vec3& point);
    bool Mask(const Renderer& renderer);  // whether any of it can be seen
    void DrawMasks();
    QuadBuffer::Vertex* Store(const Texture* texture, const Color& color);
    void Cut(const Corner (&corners)[4], const Texture* texture, const Color& color, float ellipse);

    std::unique_ptr<QuadBuffer> buffer;    // none while it only measures
    const RenderTarget* target = nullptr;  // what shows it is left out
    View view;
    Vec2 reach;                   // what lies farther from the middle is out of sight
    Matrix place;                 // seen from the middle of the view
    float toNear = 0, toFar = 0;  // from the renderer's origin to the two planes that cut
    const Material* material = nullptr;
    unsigned light = 0;  // as the device knows it
    std::optional<Liquid> liquid;
    std::optional<Rect> clip;  // seen from the middle of the view
    Masking masking = Masking::None;
    LentList<const SpriteMask*> masks;  // whose shapes the device knows
    bool isShapeSeen = false;           // whether some of them is in the view
    float cutoff = 0;                   // while a mask is drawn
    Vec3 least, most;                   // while it only measures
};

}
