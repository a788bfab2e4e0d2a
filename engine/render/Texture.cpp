#include "engine/render/Texture.h"
#include <algorithm>
#include <cmath>
#include <cstring>
#include <stdexcept>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/FileStream.h"
#include "engine/device/Files.h"
#include "engine/render/files/PictureFile.h"
#include "engine/render/gl/DrawQueue.h"
#include "engine/render/gl/Gl.h"
#include "engine/render/gl/HalfFloat.h"
#include "engine/scene/Assets.h"

namespace engine {

Texture::~Texture() {
    if (handle) glDeleteTextures(1, &handle);
}

Asset* Texture::Load(const std::string& name) {
    std::string path = Files::IsPlainName(name) ? Files::FindContent("pictures/" + name + ".png") : "";
    if (path.empty()) return nullptr;
    engine::Bytes head(Png::HeadSize);
    head.resize(static_cast<size_t>(FileStream(path, FileMode::Read).Read(head)));
    Png::Pixels size = Png::ReadSize(head);
    auto& texture = static_cast<Texture&>(Assets::Create(TypeOf<Texture>()));
    texture.width = size.width;
    texture.height = size.height;
    texture.file = path;
    return &texture;
}

const bool Texture::hasLoader = Assets::AddLoader(TypeOf<Texture>(), Load);

void Texture::ReadFile() const {
    if (file.empty() || !pixels.empty()) return;
    try {
        Png::Pixels read = PictureFile::Take(file);
        if (read.width != width || read.height != height) throw std::runtime_error("its size has changed");
        pixels = std::move(read.bytes);
    } catch (const std::exception& error) {
        Log::Error("The picture \"" + name + "\" cannot be read: " + error.what());
        pixels.resize(BytesFor(width, height, format, hasMips));
        file.clear();
    }
}

/// Whoever looks into one page after the other must not fill the memory, so only the one read last keeps its pixels.
const std::vector<std::byte>& Texture::Pixels() const {
    if (file.empty() || !pixels.empty()) return pixels;
    static Ref<Texture> readLast;
    if (readLast && !readLast->file.empty()) readLast->FreePixels();
    readLast = const_cast<Texture*>(this);
    ReadFile();
    return pixels;
}

void Texture::FreePixels() const { std::vector<std::byte>().swap(pixels); }

void Texture::ReadAhead() const {
    if (!file.empty() && isStale) PictureFile::ReadAhead(file);
}

void Texture::UnloadData() {
    if (file.empty()) return;
    PictureFile::Forget(file);
    FreePixels();
    if (handle) glDeleteTextures(1, &handle);
    handle = 0;
    isStale = true;
}

size_t Texture::BytesHeld() const {
    const size_t copies = (handle != 0) + (!file.empty() && PictureFile::IsAhead(file));
    return pixels.capacity() + copies * BytesFor(width, height, format, hasMips);
}

static int MipLevels(int width, int height, bool hasMips) {
    return hasMips ? 1 + static_cast<int>(std::log2(std::max({width, height, 1}))) : 1;
}

static size_t BytesPerPixel(PixelFormat format) { return format == PixelFormat::Bytes ? 4 : 8; }

size_t Texture::BytesFor(int width, int height, PixelFormat format, bool hasMips) {
    size_t count = 0;
    for (int level = 0, levels = MipLevels(width, height, hasMips); level < levels; ++level)
        count += static_cast<size_t>(std::max(width >> level, 1)) * static_cast<size_t>(std::max(height >> level, 1));
    return count * BytesPerPixel(format);
}

Texture* Texture::Create(const std::string& name, int width, int height, PixelFormat format, bool hasMips,
                         std::span<const std::byte> bytes) {
    auto& texture = static_cast<Texture&>(Assets::Create(TypeOf<Texture>()));
    texture.name = name;
    texture.SetPixels(width, height, format, hasMips, {bytes.begin(), bytes.end()});
    Assets::Finish(texture);
    return &texture;
}

Texture* Texture::Create(const Color& color) {
    float alpha = std::clamp(color.a, 0.f, 1.f);
    Color32 pixel(Color(color.r * alpha, color.g * alpha, color.b * alpha, alpha));
    return Create("", 1, 1, PixelFormat::Bytes, false, std::as_bytes(std::span(&pixel, 1)));
}

std::vector<std::byte> Texture::SetPixels(int width, int height, PixelFormat format, bool hasMips,
                                          std::vector<std::byte> pixels) {
    if (handle &&
        (width != this->width || height != this->height || format != this->format || hasMips != this->hasMips)) {
        glDeleteTextures(1, &handle);
        handle = 0;
    }
    this->width = width;
    this->height = height;
    this->format = format;
    this->hasMips = hasMips;
    this->pixels.swap(pixels);
    file.clear();
    this->pixels.resize(BytesFor(width, height, format, hasMips));
    isStale = true;
    return pixels;
}

bool Texture::Holds(const Rect& part) const {
    return part.x >= 0 && part.y >= 0 && part.width >= 1 && part.height >= 1 &&
           part.Right() <= static_cast<float>(width) && part.Top() <= static_cast<float>(height);
}

Color Texture::PixelAt(int x, int y) const {
    if (x < 0 || y < 0 || x >= width || y >= height || !IsReadable()) return {};
    const std::byte* at = Pixels().data() + (static_cast<size_t>(y) * width + x) * BytesPerPixel(format);
    Color color;
    if (format == PixelFormat::Bytes) {
        Color32 bytes;
        std::memcpy(&bytes, at, sizeof bytes);
        color = bytes;
    } else {
        uint16_t halves[4];
        std::memcpy(halves, at, sizeof halves);
        color = {FromHalf(halves[0]), FromHalf(halves[1]), FromHalf(halves[2]), FromHalf(halves[3])};
    }
    if (color.a <= 0) return {};
    return {color.r / color.a, color.g / color.a, color.b / color.a, color.a};
}

void Texture::DropPixels() {
    if (isStale) Upload();
    FreePixels();
}

void Texture::Paste(int x, int y, int width, int height, std::span<const std::byte> pixels) {
    DropPixels();
    file.clear();
    DrawQueue::Distrust();
    glBindTexture(GL_TEXTURE_2D, Handle());
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_RGBA,
                    format == PixelFormat::Bytes ? GL_UNSIGNED_BYTE : GL_HALF_FLOAT, pixels.data());
}

unsigned Texture::Handle() const {
    wasUsed = true;
    if (isStale) Upload();
    if (wrapU != deviceWrapU || wrapV != deviceWrapV) {
        glBindTexture(GL_TEXTURE_2D, handle);
        Wrap();
    }
    return handle;
}

void Texture::Wrap() const {
    DrawQueue::Distrust();
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrapU == TextureWrap::Clamp ? GL_CLAMP_TO_EDGE : GL_REPEAT);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrapV == TextureWrap::Clamp ? GL_CLAMP_TO_EDGE : GL_REPEAT);
    deviceWrapU = wrapU;
    deviceWrapV = wrapV;
}

void Texture::Upload() const {
    ReadFile();
    isStale = false;
    int levels = MipLevels(width, height, hasMips);
    bool isNew = !handle;
    if (isNew) glGenTextures(1, &handle);
    glBindTexture(GL_TEXTURE_2D, handle);
    if (isNew) {
        bool isBytes = format == PixelFormat::Bytes;
        glTexStorage2D(GL_TEXTURE_2D, levels, isBytes ? GL_RGBA8 : GL_RGBA16F, std::max(width, 1), std::max(height, 1));
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, hasMips ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    }
    Wrap();
    if (pixels.empty()) return;
    const std::byte* at = pixels.data();
    for (int level = 0; level < levels; ++level) {
        int w = std::max(width >> level, 1), h = std::max(height >> level, 1);
        glTexSubImage2D(GL_TEXTURE_2D, level, 0, 0, w, h, GL_RGBA,
                        format == PixelFormat::Bytes ? GL_UNSIGNED_BYTE : GL_HALF_FLOAT, at);
        at += static_cast<size_t>(w) * h * BytesPerPixel(format);
    }
    if (!file.empty()) FreePixels();
}

void Texture::Describe(TypeBuilder<Texture>& type) {
    type.Name("Engine", "Texture");
    type.Base<Asset>();
}

}

template struct Registered<engine::Texture>;
