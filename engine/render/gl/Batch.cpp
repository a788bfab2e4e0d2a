#include "engine/render/gl/Batch.h"
#include <algorithm>
#include <cmath>
#include <vector>
#include "engine/core/Log.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteMask.h"
#include "engine/render/Texture.h"
#include "engine/render/gl/DrawQueue.h"
#include "engine/render/gl/Gl.h"
#include "engine/scene/Transform.h"

namespace engine {

/// A corner of something that a plane of the view may cut.
struct Batch::Corner {
    Vec2 place, uv;
    float depth;           // above the near plane
    float height, across;  // for liquids

    friend Corner Between(const Corner& a, const Corner& b, float t) {
        auto mix = [t](auto from, auto to) { return from + (to - from) * t; };
        return {mix(a.place, b.place), mix(a.uv, b.uv), mix(a.depth, b.depth), mix(a.height, b.height),
                mix(a.across, b.across)};
    }
};

Batch::Batch() : least{INFINITY, INFINITY, INFINITY}, most{-INFINITY, -INFINITY, -INFINITY} {}

Batch::Batch(const View& view, const RenderTarget& target)
    : buffer(DrawQueue::TakeBuffer()), target(&target),
      view(view), reach{std::fabs(view.half.x), std::fabs(view.half.y)} {}

Batch::~Batch() { DrawQueue::GiveBack(std::move(buffer)); }

void Batch::Add(const Renderer& renderer) {
    if (!Mask(renderer)) return;
    Begin(renderer.Place().World(), renderer.sharedMaterial);
    Log::Try([&] { renderer.Draw(*this); }, &renderer);
}

bool Batch::Mask(const Renderer& renderer) {
    masking = Masking::None;
    if (renderer.maskInteraction == MaskInteraction::None) return true;
    bool isInside = renderer.maskInteraction == MaskInteraction::VisibleInside;
    static std::vector<const SpriteMask*> covering;
    SpriteMask::FindAll(renderer, covering);
    if (covering != *masks) {
        *masks = covering;
        DrawMasks();
    }
    masking = !isShapeSeen ? Masking::None : isInside ? Masking::Inside : Masking::Outside;
    return isShapeSeen || !isInside;
}

void Batch::DrawMasks() {
    isShapeSeen = false;
    masking = Masking::Begin;
    for (const SpriteMask* mask : *masks) {
        Begin(mask->Place().World(), nullptr);
        cutoff = mask->alphaCutoff;
        const Sprite* sprite = mask->sprite;
        if (!sprite || !sprite->texture) continue;
        auto corners = sprite->Corners(), uv = sprite->TextureCorners();
        Quad({corners[0], corners[1], corners[2], corners[3]}, {uv[0], uv[1], uv[2], uv[3]}, sprite->texture,
             {1, 1, 1, 1});
    }
    cutoff = 0;
}

void Batch::Begin(const Matrix& place, const Material* material) {
    this->place = place;
    this->material = material;
    liquid.reset();
    clip.reset();
    if (!buffer) return;
    // The planes come off first and the slope is added inside the sprite, or it would drown in the sum.
    toNear = place.at.z - (view.place.z + view.near);
    toFar = view.place.z + view.far - place.at.z;
    this->place.at = {place.at.x - view.place.x, place.at.y - view.place.y, 0};
}

float Batch::PixelsPerUnit() const { return view.pixelsPerUnit * place.y.Length(); }

bool Batch::MaySee(const Vec3& at, float size) const {
    return !buffer ||
           (std::fabs(at.x - view.place.x) < reach.x + size && std::fabs(at.y - view.place.y) < reach.y + size);
}

void Batch::GoToWorld() { place = {.at = {-view.place.x, -view.place.y, place.at.z}}; }

void Batch::LightBy(const Texture* map) { light = map ? map->Handle() : 0; }

void Batch::Fill(const Liquid& liquid) { this->liquid = liquid; }

void Batch::ClipTo(const Rect& area) { clip = {area.x - view.place.x, area.y - view.place.y, area.width, area.height}; }

Box Batch::Measure(const Renderer& renderer, const Matrix& place) {
    Batch batch;
    batch.Begin(place, nullptr);
    renderer.Draw(batch);
    if (batch.least.x > batch.most.x) return {place.at, {}};
    return Box::Between(batch.least, batch.most);
}

void Batch::Join(const Vec3& point) {
    Vec3 p = place.ToWorld(point);
    if (clip) p = {std::clamp(p.x, clip->x, clip->Right()), std::clamp(p.y, clip->y, clip->Top()), p.z};
    least = {std::min(least.x, p.x), std::min(least.y, p.y), std::min(least.z, p.z)};
    most = {std::max(most.x, p.x), std::max(most.y, p.y), std::max(most.z, p.z)};
}

/// Colours are kept as given; drawn, a channel that is far too bright counts as 1.
static float DrawnChannel(float value) { return !(value >= 0) ? 0 : value > 2 ? 1 : value; }

static GLuint WhiteTexture() {
    static const GLuint white = [] {
        GLuint name;
        glGenTextures(1, &name);
        glBindTexture(GL_TEXTURE_2D, name);
        uint32_t pixel = 0xffffffff;
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
        return name;
    }();
    return white;
}

/// As the device reads it: -1 to 1.
static int16_t ShortOf(float value) { return static_cast<int16_t>(std::clamp(value, -1.f, 1.f) * 32767); }

/// Room for the four vertices of one more quad, with the tint filled in.
QuadBuffer::Vertex* Batch::Store(const Texture* texture, const Color& color) {
    Color tint{DrawnChannel(color.r), DrawnChannel(color.g), DrawnChannel(color.b), std::clamp(color.a, 0.f, 1.f)};
    if (material) {
        const Color& more = material->Tint();
        tint = {std::min(tint.r * DrawnChannel(more.r), 2.f), std::min(tint.g * DrawnChannel(more.g), 2.f),
                std::min(tint.b * DrawnChannel(more.b), 2.f), tint.a * std::clamp(more.a, 0.f, 1.f)};
    }
    bool isShape = masking == Masking::Begin || masking == Masking::Add;
    Program program = isShape                                  ? Program::Mask
                      : liquid                                 ? Program::Liquid
                      : tint.r > 1 || tint.g > 1 || tint.b > 1 ? Program::Bright
                                                               : Program::Plain;
    QuadBuffer::Vertex* v = buffer->Add({texture ? texture->Handle() : WhiteTexture(),
                                         material ? material->Blend() : Blend::Cover, masking, isShape ? 0 : light},
                                        program);

    float scale = 32767 * tint.a;
    QuadBuffer::Vertex first{
        .tint = {static_cast<uint16_t>(tint.r * scale + 0.5f), static_cast<uint16_t>(tint.g * scale + 0.5f),
                 static_cast<uint16_t>(tint.b * scale + 0.5f), static_cast<uint16_t>(scale + 0.5f)},
        .effect = {0, 0, 0, ShortOf(cutoff)}};
    std::fill_n(v, 4, first);
    if (isShape) {
        isShapeSeen = true;
        masking = Masking::Add;
    }
    return v;
}

void Batch::Quad(const Vec2 (&corners)[4], const Vec2 (&uv)[4], const Texture* texture, const Color& color) {
    if (!buffer) {
        for (Vec2 corner : corners) Join({corner, 0});
        return;
    }
    if (!(color.a > 0) || texture == target) return;

    const Vec3 &x = place.x, &y = place.y, &at = place.at;
    Vec2 p[4];
    for (int i = 0; i < 4; ++i)
        p[i] = {at.x + x.x * corners[i].x + y.x * corners[i].y, at.y + x.y * corners[i].x + y.y * corners[i].y};
    auto [left, right] = std::minmax({p[0].x, p[1].x, p[2].x, p[3].x});
    auto [low, high] = std::minmax({p[0].y, p[1].y, p[2].y, p[3].y});
    if (!(right > -reach.x && left < reach.x && high > -reach.y && low < reach.y)) return;

    bool isClipped = false;
    if (clip) {
        if (!(right > clip->x && left < clip->Right() && high > clip->y && low < clip->Top())) return;
        isClipped = left < clip->x || right > clip->Right() || low < clip->y || high > clip->Top();
    }

    bool isTilted = x.z != 0 || y.z != 0;
    if (!isTilted && (toNear < 0 || toFar < 0)) return;
    if (!isTilted && !liquid && !isClipped) {
        QuadBuffer::Vertex* v = Store(texture, color);
        for (int i = 0; i < 4; ++i) {
            v[i].place = p[i];
            v[i].corner = uv[i];
        }
        return;
    }
    if (liquid && !(liquid->level > 0)) return;

    Corner all[4];
    for (int i = 0; i < 4; ++i)
        all[i] = {p[i], uv[i], x.z * corners[i].x + y.z * corners[i].y, (p[i].y - low) / std::max(high - low, 1e-9f),
                  2 * (p[i].x - left) / std::max(right - left, 1e-9f) - 1};
    Cut(all, texture, color, liquid ? liquid->roundness / 200 * (right - left) / std::max(high - low, 1e-9f) : 0);
}

void Batch::Triangles(const Mesh& mesh) {
    if (!buffer) {
        for (const Vec3& point : mesh.points) Join(point);
        return;
    }
    MaterialTexture picture = material ? material->Picture() : MaterialTexture();
    auto corner = [&](int i) {
        const Vec3& p = mesh.points[i];
        Vec2 uv = i < static_cast<int>(mesh.uv.size()) ? mesh.uv[i] : Vec2{};
        uv = {uv.x * picture.scale.x + picture.offset.x, uv.y * picture.scale.y + picture.offset.y};
        Vec3 out = place.x * p.x + place.y * p.y + place.z * p.z;
        return Corner{{place.at.x + out.x, place.at.y + out.y}, uv, out.z, 0, 0};
    };
    int points = static_cast<int>(mesh.points.size());
    for (size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
        int a = mesh.triangles[i], b = mesh.triangles[i + 1], c = mesh.triangles[i + 2];
        if (std::min({a, b, c}) < 0 || std::max({a, b, c}) >= points) continue;
        Corner last = corner(c);
        Cut({corner(a), corner(b), last, last}, picture.texture, {1, 1, 1, 1}, 0);
    }
}

/// Leaves out what lies before the near or behind the far plane, or beside the clip. What lies exactly on a plane
/// stays.
void Batch::Cut(const Corner (&corners)[4], const Texture* texture, const Color& color, float ellipse) {
    Corner shape[10] = {corners[0], corners[1], corners[3], corners[2]}, next[10];  // round the edge
    int count = 4;
    auto cut = [&](auto room) {
        int kept = 0;
        for (int i = 0; i < count; ++i) {
            const Corner &a = shape[i], &b = shape[(i + 1) % count];
            float ra = room(a), rb = room(b);
            if (ra >= 0) next[kept++] = a;
            if ((ra < 0) != (rb < 0) && ra != 0 && rb != 0) next[kept++] = Between(a, b, ra / (ra - rb));
        }
        std::copy_n(next, count = kept, shape);
    };
    auto isOutside = [&](const Corner& c) { return toNear + c.depth < 0 || toFar - c.depth < 0; };
    if (std::any_of(shape, shape + 4, isOutside)) {
        cut([&](const Corner& c) { return toNear + c.depth; });
        cut([&](const Corner& c) { return toFar - c.depth; });
    }
    if (clip) {
        cut([&](const Corner& c) { return c.place.x - clip->x; });
        cut([&](const Corner& c) { return clip->Right() - c.place.x; });
        cut([&](const Corner& c) { return c.place.y - clip->y; });
        cut([&](const Corner& c) { return clip->Top() - c.place.y; });
    }
    if (count < 3) return;

    float level = liquid ? std::min(liquid->level, 1.f) : 0;
    auto put = [&](QuadBuffer::Vertex& vertex, const Corner& corner) {
        vertex.place = corner.place;
        vertex.corner = corner.uv;
        if (liquid) {
            vertex.effect[0] = ShortOf(corner.height - level);
            vertex.effect[1] = ShortOf(corner.across);
            vertex.effect[2] = ShortOf(ellipse / 4);
        }
    };
    for (int i = 1; i + 1 < count; i += 2) {  // a fan of quads; the last may be a triangle
        QuadBuffer::Vertex* v = Store(texture, color);
        put(v[0], shape[0]);
        put(v[1], shape[i]);
        put(v[2], shape[std::min(i + 2, count - 1)]);
        put(v[3], shape[i + 1]);
    }
}

void Batch::Flush() {
    const Rect all{0, 0, static_cast<float>(target->Width()), static_cast<float>(target->Height())};
    DrawQueue::Add(
        {.target = target, .area = view.area.value_or(all), .quads = std::move(buffer), .halfView = view.half});
}

}
