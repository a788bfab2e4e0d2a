#include "engine/render/gl/QuadBuffer.h"
#include <algorithm>
#include <cmath>
#include <cstddef>
#include <cstring>
#include "engine/render/Material.h"
#include "engine/render/RenderTarget.h"
#include "engine/render/Sprite.h"
#include "engine/render/gl/Gl.h"

namespace engine {

void QuadBuffer::Grow() { vertices.resize(std::max<size_t>(1024, vertices.size() * 2)); }

void QuadBuffer::Clear() {
    count = 0;
    runs.clear();
}

bool QuadBuffer::operator==(const QuadBuffer& other) const {
    return count == other.count && runs == other.runs &&
           std::memcmp(vertices.data(), other.vertices.data(), count * sizeof(Vertex)) == 0;
}

/// The area of a quad inside the square from (-1, -1) to (1, 1).
static float AreaInView(const Vec2 (&corners)[4]) {
    Vec2 shape[8] = {corners[0], corners[1], corners[3], corners[2]}, next[8];  // round the edge
    int count = 4;
    for (float side : {-1.f, 1.f})
        for (float Vec2::*axis : {&Vec2::x, &Vec2::y}) {
            int kept = 0;
            for (int i = 0; i < count; ++i) {
                const Vec2 a = shape[i], b = shape[(i + 1) % count];
                const float roomOfA = 1 - side * a.*axis, roomOfB = 1 - side * b.*axis;
                if (roomOfA >= 0) next[kept++] = a;
                if ((roomOfA < 0) != (roomOfB < 0)) next[kept++] = a + (b - a) * (roomOfA / (roomOfA - roomOfB));
            }
            std::copy_n(next, count = kept, shape);
        }
    float twice = 0;
    for (int i = 0; i < count; ++i) {
        const Vec2 a = shape[i], b = shape[(i + 1) % count];
        twice += a.x * b.y - a.y * b.x;
    }
    return std::fabs(twice) / 2;
}

float QuadBuffer::Cover(Vec2 halfView) const {
    float area = 0;
    for (int i = 0; i < count; i += 4) {
        Vec2 corners[4];
        for (int c = 0; c < 4; ++c)
            corners[c] = {vertices[i + c].place.x / halfView.x, vertices[i + c].place.y / halfView.y};
        area += AreaInView(corners);
    }
    return area / 4;
}

/// In whole pixels of the area.
PixelBox QuadBuffer::BoxOf(int quad, const Rect& area, Vec2 halfView) const {
    Vec2 least{INFINITY, INFINITY}, most{-INFINITY, -INFINITY};
    for (int i = quad * 4; i < quad * 4 + 4; ++i) {
        const Vec2 share{vertices[i].place.x / halfView.x / 2 + 0.5f, vertices[i].place.y / halfView.y / 2 + 0.5f};
        least = {std::min(least.x, share.x), std::min(least.y, share.y)};
        most = {std::max(most.x, share.x), std::max(most.y, share.y)};
    }
    return PixelBox::Around({area.x + least.x * area.width, area.y + least.y * area.height,
                             (most.x - least.x) * area.width, (most.y - least.y) * area.height})
        .Within(PixelBox::Around(area));
}

void QuadBuffer::ListTextures(std::vector<unsigned>& textures) const {
    for (const Run& run : runs) {
        textures.push_back(run.look.texture);
        if (run.look.light) textures.push_back(run.look.light);
    }
}

bool QuadBuffer::IsLitBy(const RenderTarget& light) const {
    return std::ranges::any_of(runs, [&](const Run& run) { return run.look.light && light.IsKnownAs(run.look.light); });
}

/// Walks along both and hands out what only one of them has. Whatever lies beside all that is made of the same quads in
/// the same order.
void QuadBuffer::FindChanges(const QuadBuffer& last, const std::vector<unsigned>& changedTextures, const Rect& area,
                             Vec2 halfView, int64_t tooMany, PixelBoxes& changes) const {
    static std::vector<const Look*> looks, lastLooks;  // of each quad
    auto list = [](const QuadBuffer& buffer, std::vector<const Look*>& looks) {
        looks.clear();
        for (const Run& run : buffer.runs) looks.insert(looks.end(), run.count / 4, &run.look);
    };
    list(*this, looks);
    list(last, lastLooks);
    const int quads = count / 4, lastQuads = last.count / 4;
    auto isSame = [&](int quad, int lastQuad) {
        return quad < quads && lastQuad < lastQuads &&
               std::memcmp(&vertices[quad * 4], &last.vertices[lastQuad * 4], 4 * sizeof(Vertex)) == 0 &&
               *looks[quad] == *lastLooks[lastQuad];
    };

    bool isOtherShape = false;  // of the masks: then all that they cut looks different
    auto isShape = [](const Look& look) { return look.masking == Masking::Begin || look.masking == Masking::Add; };
    int quad = 0, lastQuad = 0;
    auto add = [&](int more, int lastMore) {
        for (; more > 0 && quad < quads; --more, ++quad) {
            isOtherShape |= isShape(*looks[quad]);
            changes.Add(BoxOf(quad, area, halfView));
        }
        for (; lastMore > 0 && lastQuad < lastQuads; --lastMore, ++lastQuad) {
            isOtherShape |= isShape(*lastLooks[lastQuad]);
            changes.Add(last.BoxOf(lastQuad, area, halfView));
        }
    };
    while (quad < quads || lastQuad < lastQuads) {
        if (isSame(quad, lastQuad)) {
            const Look& look = *looks[quad];
            const bool isOtherTexture = std::ranges::find(changedTextures, look.texture) != changedTextures.end();
            if (look.masking == Masking::Begin) isOtherShape = false;
            isOtherShape |= isOtherTexture && isShape(look);
            if (isOtherTexture || (isOtherShape && look.masking != Masking::None))
                changes.Add(BoxOf(quad, area, halfView));
            ++quad;
            ++lastQuad;
            continue;
        }
        if (changes.Area() > tooMany) return;
        // So many were changed, added or taken away, whichever brings both back into step soonest.
        constexpr int Farthest = 64;
        bool isBack = false;
        for (int ahead = 1; ahead < Farthest && !isBack; ++ahead)
            for (auto [more, lastMore] : {std::pair{ahead, ahead}, {ahead, 0}, {0, ahead}}) {
                if (isBack || !isSame(quad + more, lastQuad + lastMore)) continue;
                add(more, lastMore);
                isBack = true;
            }
        if (!isBack) add(1, 1);
    }
}

void QuadBuffer::DrawWithin(const PixelBox& box, const RenderTarget& target, const Rect& area, Vec2 halfView) const {
    static QuadBuffer part;
    part.Clear();
    for (const Run& run : runs)
        for (int first = run.first; first < run.first + run.count; first += 4) {
            const bool isShape = run.look.masking == Masking::Begin || run.look.masking == Masking::Add;
            if (!isShape && BoxOf(first / 4, area, halfView).Within(box).IsEmpty()) continue;
            std::copy_n(&vertices[first], 4, part.Add(run.look, run.program));
        }
    part.Draw(target, halfView, box);
}

/// The indices of so many quads, of which all buffers use a part.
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

/// Where all buffers send their vertices.
static void BindVertices() {
    using Vertex = QuadBuffer::Vertex;
    static GLuint array = 0, vertices = 0;
    if (array) {
        glBindVertexArray(array);
        glBindBuffer(GL_ARRAY_BUFFER, vertices);
        return;
    }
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
    attribute(EffectAttribute, 4, GL_SHORT, offsetof(Vertex, effect));
}

static void BindSecondTexture(GLuint texture) {
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, texture);
    glActiveTexture(GL_TEXTURE0);
}

/// A copy of what the target shows, for the one blend that the device cannot do by itself.
static GLuint PictureBelow(const RenderTarget& target, const PixelBox& box) {
    static GLuint copy = 0;
    static int width = 0, height = 0;
    static PixelFormat format{};
    if (!copy || width != target.Width() || height != target.Height() || format != target.Format()) {
        if (copy) glDeleteTextures(1, &copy);
        width = target.Width();
        height = target.Height();
        format = target.Format();
        glGenTextures(1, &copy);
        glBindTexture(GL_TEXTURE_2D, copy);
        glTexStorage2D(GL_TEXTURE_2D, 1, format == PixelFormat::Bytes ? GL_RGBA8 : GL_RGBA16F, width, height);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    }
    glBindTexture(GL_TEXTURE_2D, copy);
    glCopyTexSubImage2D(GL_TEXTURE_2D, 0, box.left, box.bottom, box.left, box.bottom, box.Width(), box.Height());
    return copy;
}

static void SetBlend(Blend blend) {
    switch (blend) {
    case Blend::Cover:
        glEnable(GL_BLEND);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        break;
    case Blend::Add:  // light covers nothing
        glEnable(GL_BLEND);
        glBlendFuncSeparate(GL_ONE, GL_ONE, GL_ZERO, GL_ONE);
        break;
    case Blend::Replace:
    case Blend::Light: glDisable(GL_BLEND); break;
    }
}

static void SetMasking(Masking masking, const RenderTarget& target) {
    bool isShape = masking == Masking::Begin || masking == Masking::Add;
    glColorMask(!isShape, !isShape, !isShape, !isShape);
    if (masking == Masking::None) return glDisable(GL_STENCIL_TEST);
    target.AddStencil();
    glEnable(GL_STENCIL_TEST);
    if (masking == Masking::Begin) glClear(GL_STENCIL_BUFFER_BIT);
    glStencilFunc(isShape ? GL_ALWAYS : masking == Masking::Inside ? GL_EQUAL : GL_NOTEQUAL, 1, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, isShape ? GL_REPLACE : GL_KEEP);
}

void QuadBuffer::Draw(const RenderTarget& target, Vec2 halfView, const PixelBox& box) const {
    if (runs.empty()) return;
    BindVertices();
    BindQuadIndices(count / 4);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(count * sizeof(Vertex)), vertices.data(), GL_STREAM_DRAW);

    Masking masking = Masking::None;
    for (const auto& [look, program, first, size] : runs) {
        if (look.masking != masking || masking == Masking::Begin) SetMasking(masking = look.masking, target);
        const bool isLight = look.blend == Blend::Light;
        if (isLight || look.light) BindSecondTexture(isLight ? PictureBelow(target, box) : look.light);
        UseProgram(isLight ? Program::Light : program, halfView, !isLight && look.light ? &target : nullptr);
        SetBlend(look.blend);
        glBindTexture(GL_TEXTURE_2D, look.texture);
        glDrawElements(GL_TRIANGLES, size / 4 * 6, GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(first / 4 * 6 * sizeof(uint32_t)));
    }
    if (masking != Masking::None) {
        glDisable(GL_STENCIL_TEST);
        glColorMask(true, true, true, true);
    }
}

}
