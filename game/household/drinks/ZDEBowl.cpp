#include "game/household/drinks/ZDEBowl.h"
#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/IRequireOrderAndLayerUpdate.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/food/Eating.h"
#include "game/kit/Lists.h"
#include "game/kit/Sounds.h"

void ZDEBowl::Wake() {
    ZDELiquidItem::Wake();
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDEBowl::AfterLoad);
}

void ZDEBowl::Start() {
    LiquidSetup();
    sprites.clear();
    if (spriteContainer) spriteContainer->AllBelow(sprites);
}

void ZDEBowl::AfterLoad() {
    if (sprites.empty()) return;
    if (Ref<Material> material = Assets::Load<Material>("SpriteMaterial 1"))
        for (const Ref<SpriteRenderer>& piece : sprites)
            if (piece) piece->sharedMaterial = material;
}

void ZDEBowl::HandleDestroy(Object* sender) {
    ZDELiquidItem::HandleDestroy(sender);
    if (fillOnSpawn) return;
    for (const Ref<SpriteRenderer>& piece : std::exchange(sprites, {}))
        if (piece) DestroyNow(&piece->Owner());
}

// ---- pieces

float ZDEBowl::FoodLevel() const {
    return capacity > 0 ? static_cast<float>(Count()) / static_cast<float>(capacity) : 0;
}
bool ZDEBowl::CheckType(CulteryType type) const { return Kit::Contains(canTakeWith, type); }

Ref<SpriteRenderer> ZDEBowl::AddPiece(Sprite* sprite) {
    if (!spriteContainer || Count() >= capacity) return nullptr;
    float across = Chance().Value(), up = Chance().Value(), angle = 2 * std::numbers::pi_v<float> * Chance().Value();
    SceneObject& object = SceneObject::Create("sprite", spriteContainer);
    object.Place().SetPosition(
        {xradius * across * std::cos(angle) + offsetx, yradius * up * std::sin(angle) + offsety, -0.01f});
    SpriteRenderer& piece = object.Add<SpriteRenderer>();
    piece.sprite = sprite;
    piece.sortingLayer = IRequireOrderAndLayerUpdate::SortingLayerIdentifier(SpriteLayer::S_INTERACTIVE);
    piece.sortingOrder = dho ? dho->SortingOrder() : 0;
    return sprites.emplace_back(&piece);
}

void ZDEBowl::AddItem(const Material* material) {
    Ref<Texture> texture = material ? material->Picture().texture : nullptr;
    if (!texture || Count() >= capacity) return;
    Rect whole{0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
    AddPiece(Sprite::Create(texture, whole, {0.5f, 0.5f}));
}

void ZDEBowl::AddItemAndMat(Sprite* sprite) {
    if (Ref<SpriteRenderer> piece = AddPiece(sprite)) piece->sharedMaterial = spriteMaterial;
}

Ref<SpriteRenderer> ZDEBowl::TakePiece() {
    if (sprites.empty()) return nullptr;
    auto chosen = sprites.begin() + Chance().Below(0, Count());
    Ref<SpriteRenderer> piece = *chosen;
    sprites.erase(chosen);
    if (piece) Destroy(&piece->Owner());
    return piece;
}

Ref<SpriteRenderer> ZDEBowl::GetItem(float fraction) {
    if (fraction <= 0 || FoodLevel() == 0) return nullptr;
    Ref<SpriteRenderer> first = TakePiece();
    for (float more = std::ceil(static_cast<float>(capacity) * fraction) - 1; more > 0 && Count() > 0; --more)
        TakePiece();
    scale = std::max(0.f, scale - fraction);
    ShowLevel();
    return first;
}

void ZDEBowl::RemoveAll() {
    for (const Ref<SpriteRenderer>& piece : std::exchange(sprites, {}))
        if (piece) Destroy(&piece->Owner());
}

// ---- liquid

void ZDEBowl::OnOverHoverHold(Object*, ZDHovering* hover) {
    bool isMouth = Eating::IsMouth(hover) || hover->hoverTag.name.find("CharMouth") != std::string::npos;
    if (canDrink && isMouth && Eating::HasWaited(dho, 0.5f)) Drink();
}

void ZDEBowl::Drink() {
    if (IsEmpty() && GetItem(Spoonful)) {
        Kit::PlaySound(drinkSound);
        dho->NoteUse();
    }
    ZDELiquidItem::Drink();
    Pour(pourSpeed);
}

bool ZDEBowl::Pour(float speed) {
    if (scale <= 0) return false;
    bool wasEnough = scale - speed >= 0;
    scale = wasEnough ? scale - speed : 0;
    ShowLevel();
    return wasEnough;
}

void ZDEBowl::Describe(TypeBuilder<ZDEBowl>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEBowl");
    type.Base<ZDELiquidItem>();
    type.Field("bowlSocket", &ZDEBowl::bowlSocket);
    type.Field("showRadius", &ZDEBowl::showRadius);
    type.Field("xradius", &ZDEBowl::xradius);
    type.Field("yradius", &ZDEBowl::yradius);
    type.Field("offsetx", &ZDEBowl::offsetx);
    type.Field("offsety", &ZDEBowl::offsety);
    type.Field("capacity", &ZDEBowl::capacity);
    type.Field("canTakeWith", &ZDEBowl::canTakeWith);
    type.Field("sprites", &ZDEBowl::sprites);
    type.Field("spriteContainer", &ZDEBowl::spriteContainer);
    type.Field("spriteContainerSound", &ZDEBowl::spriteContainerSound);
    type.Field("spriteMaterial", &ZDEBowl::spriteMaterial);
    type.Method("Count", &ZDEBowl::Count);
    type.Method("AddItemAndMat", &ZDEBowl::AddItemAndMat);
    type.Method("GetItem", &ZDEBowl::GetItem);
    type.Method("RemoveAll", &ZDEBowl::RemoveAll);
    type.Method("RemoveRandom", &ZDEBowl::RemoveRandom);
    type.Method("AddItem", static_cast<void (ZDEBowl::*)(Sprite*)>(&ZDEBowl::AddItem));
}
template struct Registered<ZDEBowl>;
