#include "game/saving/slots/savers/ShareablesStateSaver.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/parking/ZDEVisibility.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/saving/slots/local/SaveSlotExtensions.h"

namespace {
using DollPlace = ShareablesStateSaver::SmallGameState::ObjectState;

constexpr float closeEnoughSquared = 0.1f;

int32_t IdentifierOfParent(const Component& child) {
    Transform* parent = child.Place().Parent();
    return parent ? ZDIdentifier::Of(parent->Owner()) : 0;
}

Ref<ZDDraggableObject> DraggableOf(const DollPlace& entry, const std::unordered_map<int32_t, Ref<ZDShareItem>>& items) {
    auto found = items.find(entry.ID);
    return found != items.end() && found->second ? found->second->Owner().Get<ZDDraggableObject>() : nullptr;
}

void PutAtRecordedPlace(ZDDraggableObject& draggable, const DollPlace& entry) {
    draggable.Place().SetWorldPosition({entry.Pos, 0});
    draggable.Place().SetWorldAngles({0, 0, entry.ZRotation});
}

/// Rebuilt furniture has seats with new identifiers, about where the old ones were.
bool SitsWhereItSat(ZDDraggableObject& draggable, const DollPlace& entry) {
    PutAtRecordedPlace(draggable, entry);
    for (const Ref<ISensitive>& region : draggable.Physics()->GetSensitivesUnderMe(entry.Pos, false, 0)) {
        auto* socket = dynamic_cast<ZDSocket*>(region.Get());
        if (!socket) continue;
        Vec2 way = socket->WorldPosition() - entry.Pos;
        if (Dot(way, way) < closeEnoughSquared && socket->Receive(&draggable)) return true;
    }
    return false;
}
}

void ShareablesStateSaver::Start() {
    SceneSummarySaver::Start();
    ZDSharing::Instance().onAfterLoad.Add(this, &ShareablesStateSaver::LoadFromSlot);
}

std::string ShareablesStateSaver::Summary() { return Json::Write(GetState(), true); }

auto ShareablesStateSaver::GetState() -> SmallGameState {
    SmallGameState state;
    for (const Ref<ZDECharacterController>& doll : ZDECharacterController::characters) {
        if (!doll || doll->forcedHidden) continue;
        Transform* parent = doll->Place().Parent();
        Vec3 position = doll->Place().WorldPosition();
        float angle = doll->Place().WorldAngles().z;
        if (ZDEVisibility& tracker = *doll->Visibility(); !ZDUtilities::IsChildOf(tracker, *doll)) {  // parked
            parent = tracker.Place().Parent();
            if (parent) position = parent->ToWorld(doll->SavedLocalPos());
            angle = doll->SavedLocalRotation().Angles().z;
        }
        Ref<ZDShareItem> item = doll->Owner().Get<ZDShareItem>();
        Ref<ZDIdentifier> place = item && parent ? ZDUtilities::GetIdentifier(*parent) : nullptr;
        if (place && place->ID != 0)
            state.ObjectStates.push_back({place->ID, item->shareInformations.staticObjectID, position, angle});
    }
    std::ranges::sort(state.ObjectStates, {}, &DollPlace::ID);
    return state;
}

void ShareablesStateSaver::LoadFromSlot() {
    _loaded = true;
    ZDSharing::Instance().onAfterLoad.Remove(this, &ShareablesStateSaver::LoadFromSlot);
    Log::Try(
        [&] {
            if (TakeTurnToApply())
                LoadState(SaveSlotExtensions::ReadOr(_saveSlot->LoadAll(), _saveKey, SmallGameState()));
        },
        this);
}

void ShareablesStateSaver::LoadState(const SmallGameState& state) {
    ShareItemMap items;
    for (const Ref<ZDShareItem>& item : ZDShareItem::FindAllShareItems(Scenes::Active())) {
        const ShareInformation& identity = item->shareInformations;
        if (identity.staticObjectID != 0 && !item->ImDone() && identity.BelongToThisGame())
            items.try_emplace(identity.staticObjectID, item);
    }
    RemoveIfBadParent(state, items);
    AddToOriginalSockets(state, items, ZDIdentifier::GetIdentifierDictionary());
}

// All get up before anybody sits down, or two who have swapped seats would find them taken.
void ShareablesStateSaver::RemoveIfBadParent(const SmallGameState& state, const ShareItemMap& items) {
    for (const DollPlace& entry : state.ObjectStates) {
        Ref<ZDDraggableObject> draggable = DraggableOf(entry, items);
        if (!draggable) continue;
        Ref<ZDECharacterController> doll = draggable->Owner().Get<ZDECharacterController>();
        if (doll && doll->IsInMenu()) doll->PullOutFromMenu();
        if (IdentifierOfParent(*draggable) == entry.ParentID) continue;
        if (Ref<ZDSocket> holder = draggable->HoldingSocket()) {
            holder->Remove(draggable);
            if (doll) doll->ChangeToStanding();
        }
        ZDUtilities::FreeTransform(*draggable);
    }
}

void ShareablesStateSaver::AddToOriginalSockets(const SmallGameState& state, const ShareItemMap& items,
                                                const IdentifierDictionary& places) {
    std::vector<Ref<ZDPlacementCollider>> surfaces;
    for (const DollPlace& entry : state.ObjectStates) {
        Ref<ZDDraggableObject> draggable = DraggableOf(entry, items);
        if (!draggable) continue;
        auto found = places.find(entry.ParentID);
        Ref<ZDIdentifier> target = found == places.end() ? nullptr : found->second;
        Ref<ZDSocket> socket = target ? target->Owner().Get<ZDSocket>() : nullptr;
        // A seat may be its parent without holding it: it fell off while it was parked.
        bool isPlaced = target && IdentifierOfParent(*draggable) == entry.ParentID &&
                        (!socket || draggable->HoldingSocket() == socket);
        if (target && !isPlaced && !ZDUtilities::IsChildOf(*target, *draggable)) {
            if (socket) {
                isPlaced = socket->Receive(draggable);
            } else {
                ZDUtilities::SetParent(*draggable, target);
                isPlaced = true;
                auto surface = target->Owner().Get<ZDPlacementCollider>();
                if (surface && std::ranges::count(surfaces, surface) == 0) surfaces.push_back(surface);
            }
        }
        if (!target) isPlaced = SitsWhereItSat(*draggable, entry);
        // A swing may have been recorded in mid-air, and the balloon high above its field.
        const bool isAnchored = isPlaced && socket && socket->GoToAnchorX;
        DollPlace recorded = entry;
        if (isPlaced && socket && socket->GoToAnchorY) recorded.Pos.y = draggable->WorldPositionY();
        Vec2 way = draggable->WorldPosition() - recorded.Pos;
        if (!isPlaced || (!isAnchored && Dot(way, way) > closeEnoughSquared)) PutAtRecordedPlace(*draggable, recorded);
        if (!isPlaced) draggable->BeginDrop();  // its place is gone, or taken
    }
    for (const Ref<ZDPlacementCollider>& surface : surfaces) surface->UpdateOrdering();
}

void ShareablesStateSaver::SmallGameState::ObjectState::Describe(TypeBuilder<ObjectState>& type) {
    type.Name("Game", "SaveSystem.Client.ShareablesStateSaver+SmallGameState+ObjectState");
    type.Field("ParentID", &ObjectState::ParentID);
    type.Field("ID", &ObjectState::ID);
    type.Field("Pos", &ObjectState::Pos);
    type.Field("ZRotation", &ObjectState::ZRotation);
}
template struct Registered<ShareablesStateSaver::SmallGameState::ObjectState>;

void ShareablesStateSaver::SmallGameState::Describe(TypeBuilder<SmallGameState>& type) {
    type.Name("Game", "SaveSystem.Client.ShareablesStateSaver+SmallGameState");
    type.Field("ObjectStates", &SmallGameState::ObjectStates);
}
template struct Registered<ShareablesStateSaver::SmallGameState>;

void ShareablesStateSaver::Describe(TypeBuilder<ShareablesStateSaver>& type) {
    type.Name("Game", "SaveSystem.Client.ShareablesStateSaver");
    type.Base<SceneSummarySaver>();
}
template struct Registered<ShareablesStateSaver>;
