#include "game/core/objects/ZDSprites.h"
#include <algorithm>
#include <cmath>
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/core/utilities/ZDUtilities.h"

void ZDSprites::Wake() {
    if (!mainSprite) mainSprite = Owner().Below<SpriteRenderer>();
    if (colors.empty())
        for (const Ref<SpriteRenderer>& renderer : Renderers()) colors.push_back(renderer->color);
}

Ref<SpriteRenderer> ZDSprites::MainSprite() {
    if (!mainSprite) mainSprite = Owner().Below<SpriteRenderer>(Inactive::Include);
    return mainSprite;
}

const std::vector<Ref<SpriteRenderer>>& ZDSprites::Renderers() {
    bool upToDate =
        known && std::all_of(renderers.begin(), renderers.end(), [this](const Ref<SpriteRenderer>& renderer) {
            return renderer && ZDUtilities::IsChildOf(*renderer, *this);
        });
    if (!upToDate) Owner().AllBelow(renderers);
    known = true;
    return renderers;
}

void ZDSprites::SetRenderers(std::vector<Ref<SpriteRenderer>> chosen) {
    renderers = std::move(chosen);
    known = true;
}

void ZDSprites::DisableAll() { EnableSprites(false); }
void ZDSprites::EnableAll() { EnableSprites(true); }

void ZDSprites::EnableSprites(bool enabled) {
    for (const Ref<SpriteRenderer>& renderer : Owner().AllBelow<SpriteRenderer>(Inactive::Include))
        renderer->SetEnabled(enabled);
}

void ZDSprites::SetMirror(FlipDirection direction) {
    Transform* container = Place().Parent();
    if (!container) return;
    Vec3 before = container->Scale(), scale{before.x, before.y, 1};
    switch (direction) {
    case FlipDirection::None: scale = {std::abs(scale.x), std::abs(scale.y), 1}; break;
    case FlipDirection::FlipX: scale.x = -std::abs(scale.x); break;
    case FlipDirection::FlipY: scale.y = -std::abs(scale.y); break;
    case FlipDirection::Both: scale = {-std::abs(scale.x), -std::abs(scale.y), 1}; break;
    }
    container->SetScale(scale);

    // What fingers touch stays with the picture. It is scaled along only where the container holds it too.
    Ref<ZDPhysics> physics = Owner().Above<ZDPhysics>();
    Ref<Collider> pick = physics && &physics->Place() != container ? physics->DraggableCollider() : nullptr;
    if (!pick) return;
    Vec2 offset = pick->Offset();
    if (before.x * scale.x < 0) offset.x = -offset.x;
    if (before.y * scale.y < 0) offset.y = -offset.y;
    if (offset != pick->Offset()) pick->SetOffset(offset);
}

void ZDSprites::ResetColors() {
    const auto& all = Renderers();
    for (size_t i = 0; i < std::min(all.size(), colors.size()); ++i) all[i]->color = colors[i];
}

void ZDSprites::TintColors(Color c) {
    for (const Ref<SpriteRenderer>& renderer : Renderers()) renderer->color = c;
}

void ZDSprites::RestsWithin(float seconds, float angle, Vec2 scale) {
    restTime = Clock::Now() + seconds;
    restAngle = angle;
    restScale = scale;
    ZDSharing& sharing = ZDSharing::Instance();
    sharing.onBeforeSave.AddOnce(this, &ZDSprites::RestForSave);
    if (sharing.beforeSave) RestForSave();  // let go by the save itself
}

bool ZDSprites::IsAtRest() const { return Clock::Reached(restTime); }

void ZDSprites::RestForSave() {
    if (IsAtRest()) return;
    SetScale(restScale);
    SetLocalRotation(restAngle);
}

void ZDSprites::Describe(TypeBuilder<ZDSprites>& type) {
    type.Name("Game", "Zandrel.Core.ZDSprites");
    type.Base<ZDBehaviour>();
    type.Field("mainSprite", &ZDSprites::mainSprite);
    type.Field("colors", &ZDSprites::colors);
}
template struct Registered<ZDSprites>;
