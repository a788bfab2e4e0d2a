#include "game/core/objects/ZDSprites.h"
#include <algorithm>
#include <cmath>
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/saving/ZDSharing.h"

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
    std::vector<Ref<SpriteRenderer>> all;
    Owner().AllBelow(all, Inactive::Include);
    for (const Ref<SpriteRenderer>& renderer : all) renderer->SetEnabled(enabled);
}

void ZDSprites::SetMirror(FlipDirection direction) {
    Transform* container = Place().Parent();
    if (!container) return;
    Vec3 scale = container->Scale();
    switch (direction) {
    case FlipDirection::None: return container->SetScale({std::abs(scale.x), std::abs(scale.y), 1});
    case FlipDirection::FlipX: return container->SetScale({-std::abs(scale.x), scale.y, 1});
    case FlipDirection::FlipY: return container->SetScale({scale.x, -std::abs(scale.y), 1});
    case FlipDirection::Both: return container->SetScale({-std::abs(scale.x), -std::abs(scale.y), 1});
    }
}

void ZDSprites::ResetColors() {
    const auto& all = Renderers();
    for (size_t i = 0; i < std::min(all.size(), colors.size()); ++i) all[i]->color = colors[i];
}

void ZDSprites::TintColors(Color c) {
    for (const Ref<SpriteRenderer>& renderer : Renderers()) renderer->color = c;
}

void ZDSprites::RestsWithin(float seconds, float angle) {
    restTime = Clock::Now() + seconds;
    restAngle = angle;
    ZDSharing& sharing = ZDSharing::Instance();
    sharing.onBeforeSave.AddOnce(this, &ZDSprites::RestForSave);
    if (sharing.beforeSave) RestForSave();  // let go by the save itself
}

void ZDSprites::RestForSave() {
    if (Clock::Reached(restTime)) return;
    SetScale({1, 1});
    SetLocalRotation(restAngle);
}

void ZDSprites::Describe(TypeBuilder<ZDSprites>& type) {
    type.Name("Game", "Zandrel.Core.ZDSprites");
    type.Base<ZDBehaviour>();
    type.Field("mainSprite", &ZDSprites::mainSprite);
    type.Field("colors", &ZDSprites::colors);
}
template struct Registered<ZDSprites>;
