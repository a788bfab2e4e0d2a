#include "game/core/spawners/ZDClickSpawner.h"
#include <algorithm>
#include <utility>
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/resting/RollingAside.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDPoolManager.h"

void ZDClickSpawner::Wake() {
    if (!spawnTarget) spawnTarget = &Place();
    Fill(clickableObject);
    ZDSpawnerBase::Wake();
}

void ZDClickSpawner::Start() {
    if (!poolTransform) return;
    if (clickableObject) clickableObject->OnPointerDown.Add(this, &ZDClickSpawner::Press);
    Prepare();
    PutPoolToSleep();
    if (!Fill(placeBackSocket)) return;
    placeBackSocket->draggableIgnoreInterogations.Add(this, &ZDClickSpawner::Refuses);
    placeBackSocket->OnReceivedObject.Add(this, &ZDClickSpawner::TakeBack);
}

bool ZDClickSpawner::Refuses(ZDDraggableObject* draggable, Vec2) {
    return !Gives(draggable->IdentifierID()) ||
           std::ranges::count(beingHandedOut, Ref<ZDDraggableObject>(draggable)) > 0;
}

static bool IsTouching(ZDDraggableObject& item, const Collider& spawner) {
    return Physics::Distance(*item.Physics()->DraggableCollider(), spawner).distance <= 0;
}

/// Whether an item that falls from where it is now leaves its spawner free, and what stands on a shelf with it: rolling
/// aside there, it might come back before the spawner.
static bool LandsAside(ZDDraggableObject& item, const Collider& spawner) {
    ZDPhysics& physics = *item.Physics();
    const GroundHit ground = physics.SolidBelow(0.1f);
    const Ref<ZDPlacementCollider> surface = ground.surface;
    if (!surface) return false;
    physics.SetFoot(ground.height);
    if (IsTouching(item, spawner)) return false;
    if (surface->Owner().Layer() == PhysicsLayer::L_FLOOR) return true;
    const Box foot = physics.SupportCollider()->Bounds(), board = surface->Collider()->Bounds();
    return foot.Min().x >= board.Min().x && foot.Max().x <= board.Max().x &&
           std::ranges::none_of(surface->Place().Children(), [&](Transform* each) {
               Ref<ZDDraggableObject> other = each->Owner().Get<ZDDraggableObject>();
               return other && other.Get() != &item && other->Active() &&
                      IsTouching(item, *other->Physics()->DraggableCollider());
           });
}

/// How far to the side an item has to hop: to the nearest such place in view, rather toward the middle. None where it
/// may fall straight down.
static float WayOut(ZDDraggableObject& item, const Collider& spawner) {
    const Vec2 start = item.WorldPosition();
    const Rectangle view = ZDCameraBounds::Instance()->Rect();
    const float inward = start.x < view.x ? 1 : -1;
    const auto nearest = RollingAside::NearestWay(6, inward, [&](float way) {
        item.SetWorldPosition(start + Vec2{way, 0});
        return start.x + way > view.xMin() && start.x + way < view.xMax() && LandsAside(item, spawner);
    });
    item.SetWorldPosition(start);
    return nearest.value_or(0);
}

/// It may be put back, even where it is still before its spawner, as a gem before a wide cart.
static bool WasCarriedAbout(const ZDDraggableObject& item) {
    constexpr float Away = 1;  // a press may slip
    return (item.pointerHoldPosition - item.pointerDownPosition).Length() > Away;
}

// Dropped right there, some would look as if they were still inside, or cover what hands them out.
Routine ZDClickSpawner::YHandOut(Ref<ZDDraggableObject> item) {
    Ref<Collider> own = Owner().Get<Collider>();
    if (!item || !item->isMoving || !own) co_return;
    beingHandedOut.push_back(item);
    // A quick second tap catches the item in its hop, and must not put it back either.
    while (item && item->isMoving) {
        do co_await NextFrame();
        while (item && item->isMoving && IsTouching(*item, *own) && !WasCarriedAbout(*item));
        if (!item || !item->IsFalling() || item->Physics()->Velocity().y > 0) break;

        item->cameByItself = true;
        constexpr float UpSpeed = 6, SecondsUp = 0.35f;  // until it is as high as before
        if (const float way = WayOut(*item, *own); way != 0) {
            item->Physics()->SetVelocity({way / SecondsUp, UpSpeed});
            co_await Seconds(SecondsUp);
            if (item && item->IsFalling()) item->Physics()->SetVelocity({0, item->Physics()->Velocity().y});
        }
        while (item && item->IsFalling() && IsTouching(*item, *own)) co_await NextFrame();
    }
    std::erase(beingHandedOut, item);
}

void ZDClickSpawner::OnDisabled() { beingHandedOut.clear(); }

void ZDClickSpawner::TakeBack(Object*, ZDDraggableObject* draggable) {
    draggable->DestroyMe();
    if (itemsLeft != Unlimited) Refill(1);
    OnTakenBack.Raise(this);
}

Ref<ZDClickSpawner> ZDClickSpawner::GiverAt(Vec2 finger, ZDDraggableObject& thing) {
    auto* input =
        dynamic_cast<Component*>(thing.Physics()->IsOverIInput(finger, ZDPhysics::SweepType::RaycastFromMouse).Get());
    Ref<ZDClickSpawner> spawner = input ? input->Owner().Get<ZDClickSpawner>() : nullptr;
    return spawner && spawner->generateInPointer && spawner->Gives(thing.IdentifierID()) ? spawner : nullptr;
}

bool ZDClickSpawner::TakesBack(ZDDraggableObject& thing, Vec2 finger) {
    Ref<ZDClickSpawner> spawner = GiverAt(finger, thing);
    if (!spawner || spawner->Refuses(&thing, finger)) return false;
    thing.PlayDropSound();
    spawner->TakeBack(nullptr, &thing);
    return true;
}

void ZDClickSpawner::Press(Object*, Vec2 position) {
    if (!Clock::Reached(oldTime)) return;
    if (itemsLeft == Unlimited && AvailItemsCount() == 0 && AreManyAbout()) return;
    if (spawnAfterOldDestroyed && !ZDPoolManager::Instance()->GetObject(lastSpawned)) return;
    if (GenerateBlueprint(position))
        oldTime = Clock::Now() + Chance().Between(TimeBetweenSpawnsStart, TimeBetweenSpawnsEnd);
}

// What still lies on a shelf of its own has not been taken.
bool ZDClickSpawner::HasRoom() {
    auto things = Owner().AllBelow<ZDDraggableObject>();
    return std::ranges::none_of(things, [&](const auto& thing) { return Gives(thing->IdentifierID()); });
}

bool ZDClickSpawner::GenerateBlueprint(Vec2 position) {
    if (!canSpawn || itemsLeft == 0) return false;
    if (Candidates().empty() && !mayRunOut) Restock();
    Ref<ZDDraggableObject> item = TakeOut(Candidates(), *spawnTarget, false);
    if (!item) return false;
    spawnedDraggable = item;
    if (generateInPointer) {
        ZDCameraManager::Instance()->SetDraggable(clickableObject, item, position);
        StartRoutine(YHandOut(item));
    }
    if (itemsLeft > 0) --itemsLeft;
    CallOnDraggableSpawned(item);
    return true;
}

bool ZDClickSpawner::GenerateNewItem() { return GenerateBlueprint(WorldPosition()); }
bool ZDClickSpawner::GenerateNewItemOffseted(float offsetX, float offsetY) {
    return GenerateBlueprint(WorldPosition() + Vec2{offsetX, offsetY});
}
bool ZDClickSpawner::GenerateNewItemOffsetedAndDrop(float offsetX, float offsetY) {
    bool inPointer = std::exchange(generateInPointer, false);
    bool spawned = GenerateBlueprint(WorldPosition() + Vec2{offsetX, offsetY});
    generateInPointer = inPointer;
    if (!spawned || !spawnedDraggable) return spawned;
    if (Ref<ZDSocket> holder = spawnedDraggable->HoldingSocket()) holder->Discard(spawnedDraggable);
    else spawnedDraggable->BeginDrop();
    return spawned;
}

void ZDClickSpawner::Refill(int16_t bonus) {
    itemsLeft = static_cast<int16_t>(itemsLeft + bonus);
    if (itemsLeft < Unlimited) itemsLeft = Unlimited;
}

Ref<ZDDraggableObject> ZDClickSpawner::SpawnedDraggable() const { return spawnedDraggable; }

void ZDClickSpawner::Describe(TypeBuilder<ZDClickSpawner>& type) {
    type.Name("Game", "Zandrel.Core.ZDClickSpawner");
    type.Base<ZDSpawnerBase>();
    type.Field("generateInPointer", &ZDClickSpawner::generateInPointer);
    type.Field("spawnTarget", &ZDClickSpawner::spawnTarget);
    type.Field("itemsLeft", &ZDClickSpawner::itemsLeft);
    type.Field("canSpawn", &ZDClickSpawner::canSpawn);
    type.Method("GenerateNewItem", &ZDClickSpawner::GenerateNewItem);
    type.Method("GenerateNewItemOffseted", &ZDClickSpawner::GenerateNewItemOffseted);
    type.Method("GenerateNewItemOffsetedAndDrop", &ZDClickSpawner::GenerateNewItemOffsetedAndDrop);
    type.Method("Refill", &ZDClickSpawner::Refill);
}
template struct Registered<ZDClickSpawner>;
