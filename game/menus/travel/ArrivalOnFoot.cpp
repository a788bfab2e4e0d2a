#include "game/menus/travel/ArrivalOnFoot.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <span>
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDRoom.h"
#include "game/kit/Holders.h"
#include "game/menus/travel/VelmiraMap.h"
#include "game/menus/travel/ZDCHotAirBalloon.h"

void ArrivalOnFoot::Start() {
    ZDSharing::Instance().onAfterLoad.Add(this, &ArrivalOnFoot::AfterLoad);
    if (auto game = ZDGameManager::Instance()) game->unfocused.Add(this, &ArrivalOnFoot::ArriveBeforePause);
}

void ArrivalOnFoot::AfterLoad() {
    ZDSharing::Instance().onAfterLoad.Remove(this, &ArrivalOnFoot::AfterLoad);
    if (!ZDUtilities::FindComponent<ZDCHotAirBalloon>()) ArriveSoon();
}

void ArrivalOnFoot::ArriveSoon() { arrival = StartRoutine(WaitAndArrive()); }

Routine ArrivalOnFoot::WaitAndArrive() {
    co_await NextFrame();
    co_await EndOfFrame();
    arrival = {};
    Arrive();
}

// Which shows another room.
void ArrivalOnFoot::ArriveBeforePause(Object*) {
    if (!arrival) return;
    StopRoutine(std::exchange(arrival, {}));
    Arrive();
}

Ref<ArrivalOnFoot> ArrivalOnFoot::InShownRoom() {
    const RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom();
    return room && room->room ? room->room->Owner().Below<ArrivalOnFoot>() : nullptr;
}

void ArrivalOnFoot::Arrive() {
    Ref<ZDCameraManager> camera = ZDCameraManager::Instance();
    RoomInformations* room = camera->CurrentRoom();
    if (!room || !room->room || !room->room->SaveHierarchy) return;
    if (InShownRoom().Get() == this) camera->SetToDefaultPosition(*room, room->PartOfWidth(WorldPositionX()));
    for (const Ref<ZDShareItem>& item : ZDShareItem::FindAllShareItems(Scenes::Active())) {
        Ref<ZDECharacterController> controller = item ? item->Owner().Get<ZDECharacterController>() : nullptr;
        if (!controller || controller->IsEnabled()) continue;
        item->UpdateCurrentGame();  // the bag
        item->Place().SetParent(&room->room->SaveHierarchy->Place());
        item->Place().SetWorldPosition(Place().WorldPosition());
    }
    for (const auto& [doll, offset] : VelmiraMap::GetBaloonCharacters())
        if (doll) FindRoomFor(*doll);
}

// At the back of most floors, so that what lies there or appears is in front, and friends find room side by side.
constexpr float Depth = 1.1f;

/// What share of each thing there is behind the doll, added up: a wide window counts less than a button.
static float HiddenBy(const ZDECharacterController& doll, const Box& area) {
    std::array<Ref<Collider>, 128> hits;
    const int count =
        engine::Physics::OverlapBox(area.center, area.Size(), ZDCameraManager::Instance()->interactiveLayer, hits);
    float hidden = 0;
    for (const Ref<Collider>& hit : std::span(hits).first(static_cast<size_t>(count))) {
        if (!hit->IsTrigger() || ZDUtilities::IsChildOf(*hit, doll)) continue;
        const Box thing = hit->Bounds();
        if (thing.Min().y < Depth) continue;  // it is in front
        const float width = std::min(area.Max().x, thing.Max().x) - std::max(area.Min().x, thing.Min().x);
        const float height = std::min(area.Max().y, thing.Max().y) - std::max(area.Min().y, thing.Min().y);
        hidden += width * height / (thing.Size().x * thing.Size().y);
    }
    return hidden;
}

/// In view, near the middle, and before as little as may be that a finger might want.
void ArrivalOnFoot::FindRoomFor(ZDECharacterController& doll) {
    constexpr float Step = 0.5f, CostOfAStep = 0.03f;
    auto camera = ZDCameraManager::Instance();
    const float middle = camera->CameraTransform().WorldPosition().x;
    if (Ref<ZDSocket> seat = Kit::SocketOf(doll)) {
        seat->Discard(doll.DraggableObject());
        doll.ChangeToStanding();
    }
    doll.ComeOffShelf({middle, Depth});
    ZDPhysics& physics = *doll.DraggableObject()->Physics();
    const float halfWidth = physics.DraggableCollider()->Bounds().extents.x;
    const int steps = static_cast<int>((camera->HalfCameraWidth() - halfWidth) / Step);
    float best = middle, least = std::numeric_limits<float>::max();
    Ref<ZDPlacementCollider> floor;
    for (int step = -steps; step <= steps; ++step) {
        const float x = middle + static_cast<float>(step) * Step;
        doll.SetWorldPositionX(x);
        const GroundHit ground = physics.PlacementHit(0);
        if (!ground.isInside) continue;  // here the floor is not so deep
        const float cost =
            HiddenBy(doll, physics.DraggableCollider()->Bounds()) + CostOfAStep * std::abs(static_cast<float>(step));
        if (cost < least) least = cost, best = x, floor = ground.surface;
    }
    doll.SetWorldPositionX(best);
    if (!floor) return;  // falls to the front
    doll.DraggableObject()->StayPut();
    doll.DraggableObject()->StandOn(*floor);
}

void ArrivalOnFoot::Describe(TypeBuilder<ArrivalOnFoot>& type) {
    type.Name("Game", "ArrivalOnFoot");
    type.Base<ZDBehaviour>();
}
template struct Registered<ArrivalOnFoot>;
