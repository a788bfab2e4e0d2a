#include "game/toys/sand/ZDEFillAndSpawn.h"
#include <algorithm>
#include <string_view>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

namespace {
constexpr std::string_view ShapeName = "SAND SHAPE";
constexpr float ShapeGap = 0.5f;   // the least between two
constexpr float HalfShape = 0.4f;  // so far it reaches to either side

void ShowOnlyPicture(const std::vector<Ref<SpriteRenderer>>& pictures, int shown) {
    for (int i = 0; i < Kit::Count(pictures); ++i)
        if (Ref<SpriteRenderer> picture = Kit::At(pictures, i)) picture->Owner().SetActive(i == shown);
}

// Not beside the table, nor outside the room.
bool Carries(ZDPlacementCollider& ground, Vec2 spot) {
    const Collider& area = *ground.Collider();
    const float left = spot.x - HalfShape, right = spot.x + HalfShape;
    if (area.IsTrigger()) return area.Contains({left, spot.y}) && area.Contains({right, spot.y});
    return left > area.Bounds().Min().x && right < area.Bounds().Max().x;
}
}

void ZDEFillAndSpawn::Start() {
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDEFillAndSpawn::BeforeSave);
    Kit::Hide(spawnObject);
}

void ZDEFillAndSpawn::OnTapped(Object*, Vec2) {
    if (spawnBy == ReactionType::Tap) Spawn();
    if (stateChangeBy == ReactionType::Tap) AdvanceState();
}

void ZDEFillAndSpawn::AdvanceState() {
    if (!coSpawn) SetState(Kit::Limited(state + 1, Kit::Count(states)));
}

void ZDEFillAndSpawn::SetState(int level) {
    if (level != -1) state = level;
    ShowOnlyPicture(states, state);
}

void ZDEFillAndSpawn::SetAnimationState(int frame) {
    ShowOnlyPicture(animationStates, Kit::Limited(frame, Kit::Count(animationStates)));
}

void ZDEFillAndSpawn::Animate(float t) {
    SetWorldPosition(oPos + Vec2{animationX.At(t) * side, animationY.At(t)} * animationStrength);
}

void ZDEFillAndSpawn::EnableDisable(bool active) { Draggable()->Physics()->SetSimulated(active); }

void ZDEFillAndSpawn::Spawn() {
    bool isLoose = !Draggable()->IsFalling() && !Draggable()->isMoving && !Kit::SocketOf(*this);
    if (state >= Kit::Count(states) - 1 && isLoose) coSpawn = StartRoutine(YSpawn());
}

Routine ZDEFillAndSpawn::YSpawn() {
    oPos = WorldPosition();
    groundHeight = Draggable()->Physics()->Foot();
    TurnToGround();
    EnableDisable(false);
    OnSpawned.Raise(this);

    float period = animationLength / static_cast<float>(std::max(1, Kit::Count(animationStates))) * 0.5f;
    float timer = 0, frameTimer = 0;
    int frame = 0;
    auto step = [&](int direction) {
        Animate(timer / animationLength);
        timer += Clock::FrameTime;
        frameTimer += Clock::FrameTime;
        if (frameTimer < period) return;
        frameTimer -= period;
        SetAnimationState(frame += direction);
    };
    while (timer < animationLength * 0.5f) {
        step(1);
        co_await NextFrame();
    }
    Animate(0.5f);
    SetState(0);
    frameTimer = 0;
    --frame;
    SpawnObject();
    co_await Seconds(spawnPause);

    spawnedObject = nullptr;
    co_await NextFrame();
    Log::Info("i'm going back", this);
    while (timer < animationLength - 0.1f) {
        step(-1);
        co_await NextFrame();
    }
    EndTurnOut();
    Log::Info("i finished", this);
}

// To the other side where only that has ground for the shape.
void ZDEFillAndSpawn::TurnToGround() {
    Ref<ZDPlacementCollider> ground = ZDPlacementCollider::Under(*this);
    const float way = animationX.At(0.5f) * animationStrength;
    auto hasGround = [&](float aside) { return Carries(*ground, {oPos.x + aside, groundHeight + 0.01f}); };
    side = ground && !hasGround(way) && hasGround(-way) ? -1.f : 1.f;
    Draggable()->Sprites()->SetMirror(side < 0 ? FlipDirection::FlipX : FlipDirection::None);
}

void ZDEFillAndSpawn::EndTurnOut() {
    coSpawn = {};
    spawnedObject = nullptr;
    SetAnimationState(0);
    Draggable()->Sprites()->SetMirror(FlipDirection::None);
    EnableDisable(true);
    if (Draggable()->Physics()->Kinematic()) return SetWorldPosition(oPos);  // put down on a floor, where things stay
    const bool cameByItself = Draggable()->cameByItself;
    Draggable()->BeginDrop();
    Draggable()->cameByItself = cameByItself;  // it stays where a child has put it
}

void ZDEFillAndSpawn::BeforeSave() {
    if (!coSpawn) return;
    StopRoutines();
    SetWorldPosition(oPos);
    EndTurnOut();
}

// Or a child that goes on and on would pile up hundreds in one place.
void ZDEFillAndSpawn::ClearSpot(Transform& ground, Vec2 spot) {
    for (Transform* each : ground.Children())
        if (each->Owner().name == ShapeName && (Vec2(each->WorldPosition()) - spot).Length() < ShapeGap)
            Destroy(&each->Owner());
}

// The shape stands where the mould stood: the origin of a table or of the floor line is far from its top.
void ZDEFillAndSpawn::SpawnObject() {
    if (!spawnObject) return;
    if (Draggable()->Physics()->Simulated())  // called by itself, outside a turn-out
        groundHeight = Draggable()->Physics()->Foot();
    Transform* parent = Place().Parent();
    Vec2 spot{WorldPositionX(), groundHeight};
    Ref<ZDPlacementCollider> ground = ZDPlacementCollider::Under(*this);
    if (ground && !ground->Collider()->IsTrigger()) {  // a stool has no room on either side
        const Box top = ground->Collider()->Bounds();
        spot.x = std::min(std::max(spot.x, top.Min().x + HalfShape), top.Max().x - HalfShape);
    }
    if (parent) ClearSpot(*parent, spot);
    SceneObject& shape = Copy(*spawnObject, parent ? &parent->Owner() : nullptr);
    Kit::NeverSave(&shape);
    shape.name = ShapeName;
    shape.Place().SetWorldPosition({spot, 0});
    shape.SetActive(true);
    Sort(shape);
    spawnedObject = &shape;
    // What leaves play is kept for the next use, but nobody uses a shape again.
    if (Ref<ZDBehaviour> behaviour = shape.Get<ZDBehaviour>())
        behaviour->OnDestroyEvent.Add(this, &ZDEFillAndSpawn::HandleShapeLeavesPlay);
}

void ZDEFillAndSpawn::HandleShapeLeavesPlay(Object* shape) {
    if (auto* behaviour = dynamic_cast<ZDBehaviour*>(shape)) Destroy(&behaviour->Owner());
}

void ZDEFillAndSpawn::Sort(SceneObject& shape) {
    Ref<ZDPlacementCollider> surface = ZDPlacementCollider::Under(*this);
    ColliderKind kind = surface ? surface->Collider()->Kind() : ColliderKind::Polygon;
    bool drawsInRow = (kind == ColliderKind::Edge || kind == ColliderKind::Box) && !surface->dynamicOrder;
    if (drawsInRow) shape.Place().SetIndex(Place().Index());
    int order = drawsInRow ? shape.Place().Index() + 1
                           : ZDUtilities::GetOrderByY(ZDUtilities::CalculateBoundsFromRenderers(shape).yMin());

    if (Ref<SortingGroup> group = shape.Get<SortingGroup>()) group->sortingOrder = order;
    else if (Ref<SpriteRenderer> picture = shape.Below<SpriteRenderer>()) picture->sortingOrder = order;
    if (drawsInRow) surface->UpdateOrdering();
}

void Describe(TypeBuilder<ZDEFillAndSpawn::ReactionType>& type) {
    using enum ZDEFillAndSpawn::ReactionType;
    type.Name("Game", "Zandrel.Extensions.ZDEFillAndSpawn+ReactionType");
    type.Choice("Tap", Tap);
    type.Choice("Extarnal", Extarnal);
}
template struct Registered<ZDEFillAndSpawn::ReactionType>;

void ZDEFillAndSpawn::Describe(TypeBuilder<ZDEFillAndSpawn>& type) {
    using Self = ZDEFillAndSpawn;
    type.Name("Game", "Zandrel.Extensions.ZDEFillAndSpawn");
    type.Base<ZDInteractive>();
    type.Event("OnSpawned", &Self::OnSpawned);
    type.Field("state", &Self::state);
    type.Field("states", &Self::states);
    type.Field("stateChangeBy", &Self::stateChangeBy);
    type.Field("spawnObject", &Self::spawnObject);
    type.Field("spawnPause", &Self::spawnPause);
    type.Field("spawnBy", &Self::spawnBy);
    type.Field("animationLength", &Self::animationLength);
    type.Field("animationStrength", &Self::animationStrength);
    type.Field("animationX", &Self::animationX);
    type.Field("animationY", &Self::animationY);
    type.Field("animationStates", &Self::animationStates);
    type.Field("spawnedObject", &Self::spawnedObject);
    type.Field("oPos", &Self::oPos);
    type.Method("AdvanceState", &Self::AdvanceState);
    type.Method("Spawn", &Self::Spawn);
    type.Method("SetState", &Self::SetState);
    type.Method("SetAnimationState", &Self::SetAnimationState);
    type.Method("Animate", &Self::Animate);
    type.Method("EnableDisable", &Self::EnableDisable);
    type.Method("SpawnObject", &Self::SpawnObject);
}
template struct Registered<ZDEFillAndSpawn>;
