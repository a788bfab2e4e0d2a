#include "engine/render/RenderTarget.h"
#include <algorithm>
#include <cmath>
#include <cstring>
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Rect.h"
#include "engine/render/Material.h"
#include "engine/render/gl/DrawQueue.h"
#include "engine/render/gl/Gl.h"
#include "engine/render/gl/HalfFloat.h"
#include "engine/render/gl/QuadBuffer.h"
#include "engine/scene/Assets.h"

namespace engine {

RenderTarget::~RenderTarget() { Release(); }

void RenderTarget::Release() {
    DrawQueue::Distrust();
    if (frame) glDeleteFramebuffers(1, &frame);
    if (stencil) glDeleteRenderbuffers(1, &stencil);
    if (handle) glDeleteTextures(1, &handle);
    frame = stencil = handle = 0;
}

RenderTarget* RenderTarget::Create(int width, int height, PixelFormat format) {
    auto& target = static_cast<RenderTarget&>(Assets::Create(TypeOf<RenderTarget>()));
    target.width = width;
    target.height = height;
    target.format = format;
    Assets::Finish(target);
    return &target;
}

void RenderTarget::Resize(int width, int height) {
    if (width == this->width && height == this->height) return;
    Release();
    this->width = width;
    this->height = height;
    MarkStale();
}

void RenderTarget::Bind() const {
    if (!frame) {
        bool isEmpty = !handle;  // else a picture was copied into it
        glGenFramebuffers(1, &frame);
        GLuint texture = Handle();
        glBindFramebuffer(GL_FRAMEBUFFER, frame);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
        glDisable(GL_SCISSOR_TEST);
        glClearColor(0, 0, 0, 0);
        if (isEmpty) glClear(GL_COLOR_BUFFER_BIT);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
}

void RenderTarget::AddStencil() const {
    if (stencil) return;
    glGenRenderbuffers(1, &stencil);
    glBindRenderbuffer(GL_RENDERBUFFER, stencil);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_STENCIL_INDEX8, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil);
}

/// As a quad like all others: copying pixels would make software renderers build programs of their own for it.
void RenderTarget::Show(const Rect& area, const PixelBox& part) const {
    static QuadBuffer quad;
    QuadBuffer::Vertex* corner = quad.Add({Handle(), Blend::Replace, Masking::None}, Program::Plain);
    for (float y : {0.f, 1.f})
        for (float x : {0.f, 1.f}) *corner++ = {{x * 2 - 1, y * 2 - 1}, {x, y}, {32767, 32767, 32767, 32767}, {}};
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glEnable(GL_SCISSOR_TEST);
    glScissor(part.left, part.bottom, part.Width(), part.Height());
    auto whole = [](float pixels) { return static_cast<int>(std::lround(pixels)); };
    glViewport(whole(area.x), whole(area.y), whole(area.width), whole(area.height));
    quad.Draw(*this, {1, 1}, {});
    glDisable(GL_SCISSOR_TEST);
    quad.Clear();
}

void RenderTarget::Clear(const Color& color, const Rect& part) const {
    DrawQueue::Add({.target = this, .area = part, .color = color});
}

Texture* RenderTarget::Read() const {
    DrawQueue::CatchUp();
    Bind();
    size_t values = static_cast<size_t>(width) * height * 4;
    std::vector<std::byte> bytes(BytesFor(width, height, format, false));
    if (format == PixelFormat::Bytes) {
        glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, bytes.data());
    } else {
        std::vector<float> floats(values);
        glReadPixels(0, 0, width, height, GL_RGBA, GL_FLOAT, floats.data());
        for (size_t i = 0; i < values; ++i) {
            uint16_t half = ToHalf(floats[i]);
            std::memcpy(&bytes[i * 2], &half, sizeof half);
        }
    }
    return Texture::Create(name, width, height, format, false, bytes);
}

void RenderTarget::CopyTo(Texture& texture) const {
    if (texture.width != width || texture.height != height || texture.format != format || texture.hasMips)
        texture.SetPixels(width, height, format, false, {});
    texture.DropPixels();
    texture.file.clear();
    const Rect all{0, 0, static_cast<float>(width), static_cast<float>(height)};
    DrawQueue::Add({.target = this, .area = all, .copy = texture.Handle()});
}

void RenderTarget::Describe(TypeBuilder<RenderTarget>& type) {
    type.Name("Engine", "RenderTarget");
    type.Base<Texture>();
}

}

template struct Registered<engine::RenderTarget>;
