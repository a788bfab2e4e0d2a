#include "game/characters/poses/ZDECharacterDataHolder.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Transform.h"
#include "game/characters/DollWings.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/wearables/ZDEShoes.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/core/utilities/ConvexHull.h"

using PositionInfos = ZDECharacterDataHolder::PositionInfos;

/// In a bed that is seen from the side, the blanket is cut for a grown-up. A finger on it means whoever lies under it.
static void ReachToEndOfBlanket(std::vector<Vec2>& outline, const ZDDraggableObject& sleeper) {
    constexpr float BlanketLength = 3.2f;  // counted from the face
    Ref<ZDSocket> bed = sleeper.HoldingSocket();
    const ZDSocketTag* tag = bed ? sleeper.ContainsSocketTag(bed->socketTag) : nullptr;
    if (!tag || bed->Place().Angles().z == 0) return;
    const float feet = std::ranges::min(outline, {}, &Vec2::y).y, end = -tag->offset.y - BlanketLength;
    for (Vec2& point : outline)
        if (point.y == feet) point.y = std::min(feet, end);
}

bool PositionInfos::StateSave::IsFor(const ZDECharacterController& character) const {
    return charType == character.bodyType && charGender == character.gender && charState == character.charState();
}

std::span<const ComponentData> PositionInfos::PoseOf(const ZDECharacterController& character) const {
    for (const StateSave& state : allStates)
        if (state.IsFor(character)) return state.data;
    return {};
}

void PositionInfos::LoadData(ZDECharacterController& character) const { Pose::Apply(character, PoseOf(character)); }

std::optional<ZDECharacterDataHolder::Placement> PositionInfos::GetDataOnly(const ZDECharacterController& character,
                                                                            std::string_view name) const {
    for (const ComponentData& part : PoseOf(character))
        if (!part.path.empty() && part.path.back() == name)
            return Placement{part.localPosition, part.localRotation.Angles(), part.localScale};
    return std::nullopt;
}

void PositionInfos::SetData(const ZDECharacterController& character) {
    std::erase_if(allStates, [&](const StateSave& state) { return state.IsFor(character); });
    allStates.push_back({character.bodyType, character.gender, character.charState(), Pose::Capture(character)});
}

Ref<ZDECharacterDataHolder> ZDECharacterDataHolder::InstanceOrAsset() {
    return Instance() ? Instance() : Assets::Load<ZDECharacterDataHolder>("ZDECharacterDataHolder");
}

void ZDECharacterDataHolder::GetData(ZDECharacterController* character) {
    positionInfos.LoadData(*character);
    LoadSprites(character);
}

void ZDECharacterDataHolder::GetData(ZDEShoes* shoes) {
    Ref<ZDECharacterController> wearer = shoes ? shoes->Character() : nullptr;
    if (!wearer) return;
    if (wearer->charState() == CharState::Sleeping) shoes->shoesStates.SleepSetup();
    else shoes->shoesStates.NormalSetup();
    CharacterVisualData& visual = wearer->visualData;
    visual.rightShoe = shoes->shoesStates.RightRenderer;
    visual.leftShoe = shoes->shoesStates.LeftRenderer;
    GetData(wearer);
    visual.rightShoe = visual.leftShoe = nullptr;
}

std::optional<ZDECharacterDataHolder::Placement>
ZDECharacterDataHolder::GetDataOnly(const ZDECharacterController* character, std::string_view name) const {
    return positionInfos.GetDataOnly(*character, name);
}

float ZDECharacterDataHolder::SizeOfWorn(const ZDECharacterController& character) const {
    const std::optional<Placement> neck = GetDataOnly(&character, "neck");
    return neck ? (*neck)[2].x : 1;
}

const ZDECharacterDataHolder::SpritesSave* ZDECharacterDataHolder::FindSprites(CharacterBodyType body,
                                                                               CharacterGender gender) const {
    for (const SpritesSave& entry : statesSprites)
        if (entry.charType == body && entry.charGender == gender) return &entry;
    return nullptr;
}

void ZDECharacterDataHolder::LoadSprites(ZDECharacterController* character) {
    const SpritesSave* entry = FindSprites(character->bodyType, character->gender);
    if (!entry) return;
    CharacterVisualData& visual = character->visualData;
    visual.sitSprite = entry->sitting;
    visual.standSprite = entry->standing;
    if (visual.bodyRenderer) visual.bodyRenderer->Place().SetScale(Vec3{1, 1, 1} * entry->scale);
    // They hang on the body's picture, and are one drawing for all.
    if (Ref<SceneObject> wings = DollWings::GetWings(character))
        wings->Place().SetScale(Vec3{1, 1, 1} * (SizeOfWorn(*character) / entry->scale));

    Ref<PolygonCollider> outline = character->Owner().Get<PolygonCollider>();
    if (!outline || character->charState() == CharState::None) return;
    auto points = character->charState() == CharState::Sitting ? entry->sittingPoints : entry->standingPoints;
    if (character->charState() == CharState::Sleeping) ReachToEndOfBlanket(points, *character->DraggableObject());
    if (outline->Paths().size() != 1 || outline->Paths().front() != points) outline->SetPaths({points});
}

// Sprites are drawn as rectangles, so their outline is their four corners.
std::vector<Vec2> ZDECharacterDataHolder::GetSpritePointsForPoligon(const SceneObject& target,
                                                                    const SpriteRenderer& renderer) {
    std::vector<Vec2> points;
    if (!renderer.sprite) return points;
    Vec2 scale = renderer.Place().Scale(), shift = renderer.Place().WorldPosition() - target.Place().WorldPosition();
    for (Vec2 corner : renderer.sprite->Corners())
        points.push_back(Vec2{corner.x * scale.x, corner.y * scale.y} + shift);
    return points;
}

PolygonCollider& ZDECharacterDataHolder::UpdatePolygonColliders(SceneObject& target, PolygonCollider& collider,
                                                                std::span<const Ref<SpriteRenderer>> renderers) {
    Vec3 angles = target.Place().Angles();
    target.Place().SetWorldAngles({});
    std::vector<Vec2> points;
    for (const Ref<SpriteRenderer>& renderer : renderers)
        std::ranges::copy(GetSpritePointsForPoligon(target, *renderer), std::back_inserter(points));
    target.Place().SetAngles(angles);
    if (!points.empty()) collider.SetPaths({ConvexHull::MakeConvexHull(points)});
    return collider;
}

void ZDECharacterDataHolder::SpritesSave::Describe(TypeBuilder<SpritesSave>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECharacterDataHolder+SpritesSave");
    type.Field("charType", &SpritesSave::charType);
    type.Field("charGender", &SpritesSave::charGender);
    type.Field("scale", &SpritesSave::scale);
    type.Field("sitting", &SpritesSave::sitting);
    type.Field("standing", &SpritesSave::standing);
    type.Field("sittingPoints", &SpritesSave::sittingPoints);
    type.Field("standingPoints", &SpritesSave::standingPoints);
}
template struct Registered<ZDECharacterDataHolder::SpritesSave>;

void PositionInfos::StateSave::Describe(TypeBuilder<StateSave>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECharacterDataHolder+PositionInfos+StateSave");
    type.Field("charType", &StateSave::charType);
    type.Field("charGender", &StateSave::charGender);
    type.Field("charState", &StateSave::charState);
    type.Field("data", &StateSave::data);
}
template struct Registered<PositionInfos::StateSave>;

void PositionInfos::Describe(TypeBuilder<PositionInfos>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECharacterDataHolder+PositionInfos");
    type.Field("allStates", &PositionInfos::allStates);
}
template struct Registered<PositionInfos>;

void ZDECharacterDataHolder::Describe(TypeBuilder<ZDECharacterDataHolder>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECharacterDataHolder");
    type.Base<Asset, IManager>();
    type.NeverSaved();
    type.Field("positionInfos", &ZDECharacterDataHolder::positionInfos);
    type.Field("statesSprites", &ZDECharacterDataHolder::statesSprites);
}
template struct Registered<ZDECharacterDataHolder>;
