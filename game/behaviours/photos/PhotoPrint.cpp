#include "game/behaviours/photos/PhotoPrint.h"
#include <cstring>
#include <span>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/AssetMemory.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/spawners/Stocks.h"

void PhotoPrint::Start() {
    Stocks::Note(Owner());
    Owner().Get<ZDDraggableObject>()->OnPointerDown.Add(this, &PhotoPrint::Keep);
    Show();
}

void PhotoPrint::Keep(Object*, Vec2) { isKept = !pixels.empty(); }

void PhotoPrint::Print(const Texture& photo) {
    isKept = false;
    pixels.resize(photo.Bytes().size());
    if (!pixels.empty()) std::memcpy(pixels.data(), photo.Bytes().data(), pixels.size());
    Show();
}

void PhotoPrint::Show() {
    if (!window || !(windowSize > 0) || pixels.size() != Texture::BytesFor(Side, Side, PixelFormat::Bytes, false))
        return;
    Texture* photo = Texture::Create("Print", Side, Side, PixelFormat::Bytes, false, std::as_bytes(std::span(pixels)));
    Sprite* picture = Sprite::Create(photo, {0, 0, Side, Side}, {Side / 2, Side / 2}, Side / windowSize);
    AssetMemory::DestroyWhenUnused(*photo);
    AssetMemory::DestroyWhenUnused(*picture);
    window->sprite = picture;
}

void PhotoPrint::Describe(TypeBuilder<PhotoPrint>& type) {
    type.Name("Game", "PhotoPrint");
    type.Base<ZDBehaviour>();
    type.Field("window", &PhotoPrint::window);
    type.Field("windowSize", &PhotoPrint::windowSize);
    type.Field("pixels", &PhotoPrint::pixels);
    type.Field("isKept", &PhotoPrint::isKept);
}
template struct Registered<PhotoPrint>;
