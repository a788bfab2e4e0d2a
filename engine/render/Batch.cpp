#include "engine/render/Batch.h"
#include <algorithm>
#include <cmath>
#include <vector>
#include "engine/core/Log.h"
#include "engine/render/Gl.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/Renderer.h"
#include "engine/render/Shaders.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/scene/Transform.h"

namespace engine {

struct Batch::Vertex {
    Vec2 place, corner;
    uint16_t tint[4];                      // 32767 is 1, multiplied by alpha
    int16_t liquid[4];
};

/// A corner of something that a plane of the view may cut.
struct Batch::Corner {
    Vec2 place, uv;
    float depth;                           // above the near plane
    float height, across;                  // for liquids

    friend Corner Between(const Corner& a, const Corner& b, float t) {
        auto mix = [t](auto from, auto to) { return from + (to - from) * t; };
        return {mix(a.place, b.place), mix(a.uv, b.uv), mix(a.depth, b.depth), mix(a.height, b.height), mix(a.across, b.across)};
    }
};

/// What waits to be drawn. Everything is a quad, a triangle too, so one fixed list of indices serves all.
struct Batch::Buffers {
    struct Run {
        GLuint texture;
        Blend blend;
        Program program;
        int first, count;
    };

    std::vector<Vertex> vertices;          // its size only grows; `count` says how many are in use
    int count = 0;
    std::vector<Run> runs;
};

std::vector<std::unique_ptr<Batch::Buffers>> Batch::spareBuffers;

static int drawCalls = 0;

Batch::Batch() : least{INFINITY, INFINITY, INFINITY}, most{-INFINITY, -INFINITY, -INFINITY} {}

Batch::Batch(const View& view, const RenderTarget& target) : target(&target), view(view), reach{std::fabs(view.half.x), std::fabs(view.half.y)} {
    if (spareBuffers.empty()) spareBuffers.push_back(std::make_unique<Buffers>());
    buffers = std::move(spareBuffers.back());
    spareBuffers.pop_back();
}

Batch::~Batch() {
    if (!buffers) return;
    buffers->count = 0;
    buffers->runs.clear();
    spareBuffers.push_back(std::move(buffers));
}

int Batch::DrawCalls() { return drawCalls; }

void Batch::Add(const Renderer& renderer) {
    Begin(renderer.Place().World(), renderer.sharedMaterial);
    try {
        renderer.Draw(*this);
    } catch (...) {
        Log::Exception(std::current_exception(), &renderer);
    }
}

void Batch::Begin(const Matrix& place, const Material* material) {
    this->place = place;
    this->material = material;
    liquid.reset();
    if (!buffers) return;
    // The planes come off first and the slope is added inside the sprite, or it would drown in the sum.
    toNear = place.at.z - (view.place.z + view.near);
    toFar = view.place.z + view.far - place.at.z;
    this->place.at = {place.at.x - view.place.x, place.at.y - view.place.y, 0};
}

float Batch::PixelsPerUnit() const { return view.pixelsPerUnit * place.y.Length(); }

void Batch::GoToWorld() {
    place = {.at = {-view.place.x, -view.place.y, place.at.z}};
}

void Batch::Fill(const Liquid& liquid) { this->liquid = liquid; }

Box Batch::Measure(const Renderer& renderer, const Matrix& place) {
    Batch batch;
    batch.Begin(place, nullptr);
    renderer.Draw(batch);
    if (batch.least.x > batch.most.x) return {place.at, {}};
    return Box::Between(batch.least, batch.most);
}

void Batch::Join(const Vec3& point) {
    Vec3 p = place.ToWorld(point);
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

/// Room for the four vertices of one more quad, with the tint filled in.
Batch::Vertex* Batch::Store(const Texture* texture, const Color& color) {
    Buffers& b = *buffers;
    if (b.count + 4 > static_cast<int>(b.vertices.size())) b.vertices.resize(std::max<size_t>(1024, b.vertices.size() * 2));
    Vertex* v = &b.vertices[b.count];

    Color tint{DrawnChannel(color.r), DrawnChannel(color.g), DrawnChannel(color.b), std::clamp(color.a, 0.f, 1.f)};
    if (material) {
        const Color& more = material->Tint();
        tint = {std::min(tint.r * DrawnChannel(more.r), 2.f), std::min(tint.g * DrawnChannel(more.g), 2.f),
                std::min(tint.b * DrawnChannel(more.b), 2.f), tint.a * std::clamp(more.a, 0.f, 1.f)};
    }
    float scale = 32767 * tint.a;
    for (int i = 0; i < 4; ++i) {
        v[i].tint[0] = static_cast<uint16_t>(tint.r * scale + 0.5f);
        v[i].tint[1] = static_cast<uint16_t>(tint.g * scale + 0.5f);
        v[i].tint[2] = static_cast<uint16_t>(tint.b * scale + 0.5f);
        v[i].tint[3] = static_cast<uint16_t>(scale + 0.5f);
    }

    GLuint handle = texture ? texture->Handle() : WhiteTexture();
    Blend blend = material ? material->Blend() : Blend::Cover;
    if (b.runs.empty() || b.runs.back().texture != handle || b.runs.back().blend != blend)
        b.runs.push_back({handle, blend, Program::Plain, b.count, 0});
    Buffers::Run& run = b.runs.back();
    Program program = liquid ? Program::Liquid : tint.r > 1 || tint.g > 1 || tint.b > 1 ? Program::Bright : Program::Plain;
    run.program = std::max(run.program, program);
    run.count += 4;
    b.count += 4;
    return v;
}

void Batch::Quad(const Vec2 (&corners)[4], const Vec2 (&uv)[4], const Texture* texture, const Color& color) {
    if (!buffers) {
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

    bool isTilted = x.z != 0 || y.z != 0;
    if (!isTilted && (toNear < 0 || toFar < 0)) return;
    if (!isTilted && !liquid) {
        Vertex* v = Store(texture, color);
        for (int i = 0; i < 4; ++i) v[i].place = p[i], v[i].corner = uv[i];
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
    if (!buffers) {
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

/// Leaves out what lies before the near or behind the far plane. What lies exactly on one stays.
void Batch::Cut(const Corner (&corners)[4], const Texture* texture, const Color& color, float ellipse) {
    Corner shape[6] = {corners[0], corners[1], corners[3], corners[2]}, next[6];       // round the edge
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
    if (count < 3) return;

    auto number = [](float value) { return static_cast<int16_t>(std::clamp(value, -1.f, 1.f) * 32767); };
    float level = liquid ? std::min(liquid->level, 1.f) : 0;
    auto put = [&](Vertex& vertex, const Corner& corner) {
        vertex.place = corner.place;
        vertex.corner = corner.uv;
        if (liquid) {
            vertex.liquid[0] = number(corner.height - level);
            vertex.liquid[1] = number(corner.across);
            vertex.liquid[2] = number(ellipse / 4);
        }
    };
    for (int i = 1; i + 1 < count; i += 2) {                   // a fan of quads; the last may be a triangle
        Vertex* v = Store(texture, color);
        put(v[0], shape[0]);
        put(v[1], shape[i]);
        put(v[2], shape[std::min(i + 2, count - 1)]);
        put(v[3], shape[i + 1]);
    }
}

/// The indices of so many quads, of which all batches use a part.
static void BindQuadIndices(int quads) {
    static GLuint buffer = 0;
    static int size = 0;
    if (!buffer) glGenBuffers(1, &buffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffer);
    if (quads <= size) return;
    size = std::max({quads, size * 2, 1024});
    std::vector<uint32_t> indices;
    for (uint32_t i = 0; i < static_cast<uint32_t>(size); ++i)
        for (uint32_t corner : Sprite::Triangles) indices.push_back(i * 4 + corner);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 4), indices.data(), GL_STATIC_DRAW);
}

/// A copy of what the target shows, for the one blend that the device cannot do by itself.
static void BindPictureBelow(const RenderTarget& target) {
    static GLuint copy = 0;
    static int width = 0, height = 0;
    static PixelFormat format{};
    glActiveTexture(GL_TEXTURE1);
    if (!copy || width != target.Width() || height != target.Height() || format != target.Format()) {
        if (copy) glDeleteTextures(1, &copy);
        width = target.Width(), height = target.Height(), format = target.Format();
        glGenTextures(1, &copy);
        glBindTexture(GL_TEXTURE_2D, copy);
        glTexStorage2D(GL_TEXTURE_2D, 1, format == PixelFormat::Bytes ? GL_RGBA8 : GL_RGBA16F, width, height);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    }
    glBindTexture(GL_TEXTURE_2D, copy);
    glCopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 0, 0, width, height);
    glActiveTexture(GL_TEXTURE0);
}

static void SetBlend(Blend blend) {
    switch (blend) {
    case Blend::Cover:
        glEnable(GL_BLEND);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        break;
    case Blend::Add:                                           // light covers nothing
        glEnable(GL_BLEND);
        glBlendFuncSeparate(GL_ONE, GL_ONE, GL_ZERO, GL_ONE);
        break;
    case Blend::Replace:
    case Blend::Light:
        glDisable(GL_BLEND);
        break;
    }
}

void Batch::Flush() {
    Buffers& b = *buffers;
    if (b.runs.empty()) return;
    static GLuint array = 0, vertices = 0;
    if (!array) {
        glGenVertexArrays(1, &array);
        glGenBuffers(1, &vertices);
        glBindVertexArray(array);
        glBindBuffer(GL_ARRAY_BUFFER, vertices);
        auto attribute = [](GLuint number, int count, GLenum type, size_t offset) {
            glEnableVertexAttribArray(number);
            glVertexAttribPointer(number, count, type, GL_TRUE, sizeof(Vertex), reinterpret_cast<const void*>(offset));
        };
        attribute(PlaceAttribute, 2, GL_FLOAT, offsetof(Vertex, place));
        attribute(TextureAttribute, 2, GL_FLOAT, offsetof(Vertex, corner));
        attribute(TintAttribute, 4, GL_UNSIGNED_SHORT, offsetof(Vertex, tint));
        attribute(LiquidAttribute, 4, GL_SHORT, offsetof(Vertex, liquid));
    }
    glBindVertexArray(array);
    BindQuadIndices(b.count / 4);
    glBindBuffer(GL_ARRAY_BUFFER, vertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(b.count * sizeof(Vertex)), b.vertices.data(), GL_STREAM_DRAW);

    for (const Buffers::Run& run : b.runs) {
        if (run.blend == Blend::Light) BindPictureBelow(*target);
        UseProgram(run.blend == Blend::Light ? Program::Light : run.program, view.half.x, view.half.y);
        SetBlend(run.blend);
        glBindTexture(GL_TEXTURE_2D, run.texture);
        glDrawElements(GL_TRIANGLES, run.count / 4 * 6, GL_UNSIGNED_INT, reinterpret_cast<const void*>(run.first / 4 * 6 * sizeof(uint32_t)));
        ++drawCalls;
    }
    b.count = 0;
    b.runs.clear();
}

}
