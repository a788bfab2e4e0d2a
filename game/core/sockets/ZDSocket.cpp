#include "game/core/sockets/ZDSocket.h"
#include <algorithm>
#include <cmath>
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioListener.h"
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/resting/Ground.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/resting/RollingAside.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/Cushion.h"
#include "game/core/sockets/ZDSensitiveTargetBase.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDGameManager.h"

// How a socket takes things in and lets them go. ZDSocketMotion.cpp moves them into place.

namespace {
void TurnTo(ZDDraggableObject& draggable, float angle) { draggable.Place().SetAngles({0, 0, angle}); }
}

void ZDSocket::Wake() {
    ISensitive::Wake();
    Fill(eventCollider);
}

void ZDSocket::Start() {
    if (std::exchange(started, true)) return;
    if (ignoreWhenFull) Collider()->SetEnabled(true);
    isRestoring = ZDSharing::Instance().IsLoading;
    for (const Ref<ZDSensitiveTargetBase>& target : Owner().AllBelow<ZDSensitiveTargetBase>())
        if (target && target->Owner().Above<ZDSocket>().Get() == this) ReceiveChildrenOf(target->Place(), target);
    ReceiveChildrenOf(Place(), nullptr);
    isRestoring = false;
    // Who boards a balloon is only handed on: that place has no number.
    if (socketTag.IsEqual(DefaultSocketTags::CharSitArea) && IsForOne() && Owner().Get<ZDIdentifier>())
        Cushion::GiveTo(*this);
}

void ZDSocket::ReceiveChildrenOf(Transform& place, ZDSensitiveTargetBase* target) {
    std::vector<Ref<ZDDraggableObject>> lying;
    for (Transform* child : place.Children())
        if (Ref<ZDDraggableObject> draggable = child->Owner().Get<ZDDraggableObject>()) lying.push_back(draggable);
    for (const Ref<ZDDraggableObject>& draggable : lying) {
        if (!draggable || Holds(draggable) || !draggable->Owner().IsActive()) continue;
        const ZDSocketTag* own = draggable->ContainsSocketTag(socketTag);
        ZDSocketTag tag = own ? *own : ZDSocketTag(socketTag, {});
        if (!own && isRestoring) tag = TagOfPlace(*draggable);
        Receive(draggable, &tag, false, target);
    }
}

void ZDSocket::OnDisabled() { sortRoutine = {}; }  // it ended with the activity

void ZDSocket::OnDestroyed() {
    for (const Ref<ZDDraggableObject>& held : socketDraggablesList)
        if (held) EndEnterAnimation(*held);
}

// Of what a prop has put there by a tag of its own, like the egg that slides out of a pan.
ZDSocketTag ZDSocket::TagOfPlace(ZDDraggableObject& draggable) {
    ZDSocketTag tag(socketTag, draggable.LocalPosition());
    tag.rotate = draggable.LocalRotation();
    if (CalcFromBase) tag.offset.y -= HeightAboveBase(draggable, tag.rotate);
    return tag;
}

// ---- taking in

bool ZDSocket::Holds(const ZDDraggableObject* draggable) const {
    return draggable && std::ranges::count(socketDraggablesList, draggable, &Ref<ZDDraggableObject>::Get) > 0;
}

bool ZDSocket::IsFull() const { return maxAcceptedItems >= 0 && Count() >= maxAcceptedItems; }

bool ZDSocket::Receive(ZDDraggableObject* draggable) { return Receive(draggable, true); }
bool ZDSocket::Receive(ZDDraggableObject* draggable, bool playSound) {
    return draggable && Receive(draggable, draggable->ContainsSocketTag(socketTag), playSound);
}

bool ZDSocket::Receive(ZDDraggableObject* draggable, const ZDSocketTag* tagData, bool playSound,
                       ZDSensitiveTargetBase* sensitiveTarget, bool disableAnimation) {
    if (!draggable || !tagData || IsFull() || !MayReceive(*draggable)) return false;
    if (ZDUtilities::IsChildOf(*this, *draggable)) return false;  // two fingers put each thing into the other at once
    Ref<ZDDraggableObject> item = draggable;
    ZDSocketTag tag = *tagData;  // it may belong to what the handlers change
    float angle = draggable->LocalRotation();

    RemoveNulls();
    bool fits = FitsTurned(*draggable, tag.rotate);
    TurnTo(*draggable, angle);
    if (!fits || Holds(draggable)) return false;
    if (DiscardLastItem && Count() > 0) {
        if (RightPlace::IsLiving(*socketDraggablesList.back()) && !RightPlace::IsLiving(*draggable)) return false;
        Discard(socketDraggablesList.back());
    }
    if (IsFull() || !item) return false;
    // Nothing stays in a finger, nor in another socket.
    bool wasInFinger = draggable->isMoving;
    draggable->LetGo();
    if (Holds(draggable)) return true;
    if (Ref<ZDSocket> holder = draggable->HoldingSocket()) holder->Remove(draggable);
    if (!item || draggable->HaveASocketParent()) return false;

    IsPlayingSoundThisReceive = playSound;
    Ref<ZDSensitiveTargetBase> target =
        sensitiveTarget ? Ref<ZDSensitiveTargetBase>(sensitiveTarget) : GetTarget(draggable);
    socketDraggablesList.push_back(draggable);
    OnBeforeReceivedObject.Raise(this, draggable);
    if (!item) return false;
    if (!Holds(draggable)) {
        if (wasInFinger && !draggable->Place().Parent()) draggable->BeginDrop();
        return false;
    }

    draggable->Physics()->SetKinematic(true);
    Ref<engine::Collider> support = draggable->Physics()->SupportCollider();
    for (const Ref<ZDDraggableObject>& held : socketDraggablesList)
        if (held) engine::Physics::IgnorePair(held->Physics()->SupportCollider(), support, true);

    TurnTo(*draggable, tag.rotate);
    draggable->PreReceivedBySocket(this, &tag);
    if (!item) return false;
    TurnTo(*draggable, angle);
    if (!Holds(draggable)) {  // a handler has taken it out again: it must not hang in the air
        if (!draggable->HaveASocketParent()) draggable->Physics()->SetKinematic(false);
        return false;
    }

    const Vec2 size = draggable->Scale();
    ZDUtilities::SetParent(*draggable, target ? static_cast<Component*>(target.Get()) : this);
    if (DraggableParent()) draggable->SetScale(size);  // or a cake would outgrow the bag that a child takes off
    Vec2 place = LocalPlaceFor(*draggable, tag);
    EndEnterAnimation(*draggable);
    bool animated =
        (target ? target->animate : MoveAnimation || UpAnimation) && Owner().IsActiveInHierarchy() && !disableAnimation;
    if (animated) {
        Ref<ZDGameManager> game = ZDGameManager::Instance();
        Component& runner = game ? static_cast<Component&>(*game) : *this;
        draggable->socketEnterRoutine = runner.StartRoutine(YEnter(item, place, tag, playSound));
    } else {
        draggable->SetLocalPosition(place);
        TurnTo(*draggable, tag.rotate);
        draggable->ReceivedBySocket(this, &tag, playSound);
        if (item) OnReceivedObject.Raise(this, item);
        UpdateSorting();
        if (!isRestoring && Holds(item) && RightPlace::IsAsleep(*item))
            for (ZDDraggableObject* thing : RollingAside::ThingsBefore(*item)) {
                Ground::LeaveShelf(*thing);
                thing->MakeWay();
            }
        if (playSound) PlayReceiveSound(item, &tag);
    }
    if (ignoreWhenFull && maxAcceptedItems >= 0) Collider()->SetEnabled(false);
    return true;
}

bool ZDSocket::ReceiveFromFinger(ZDDraggableObject& draggable, const ZDSocketTag* tag, ZDSensitiveTargetBase* target) {
    if (!tag) tag = draggable.ContainsSocketTag(socketTag);
    RemoveNulls();
    Ref<ZDDraggableObject> item = &draggable;
    Ref<ZDDraggableObject> old = IsFull() && HasRoomFor(draggable) ? FirstChild() : nullptr;
    if (old && !MayReceive(draggable)) return false;
    if (old) Discard(old);
    const bool isTaken = item && Receive(item, tag, true, target);
    if (!isTaken && old && !old->HaveASocketParent()) Receive(old, false);
    // Nobody steps aside for what looks out of a door, grows or comes home by itself.
    if (isTaken && Holds(item) && !item->socketEnterRoutine && !RightPlace::IsOfDollOrPet(*this))
        for (ZDDraggableObject* thing : RollingAside::ThingsBefore(*item)) thing->MakeWay();
    return isTaken;
}

// Nobody gets up for a thing, nor for somebody else but where one is served after the other. What no finger could take
// now stays, too, except for clothes: those are taken off.
bool ZDSocket::HasRoomFor(const ZDDraggableObject& newcomer) const {
    Ref<ZDDraggableObject> old = IsForOne() ? FirstChild() : nullptr;
    if (old && RightPlace::IsLiving(*old) && !RightPlace::IsLiving(newcomer)) return false;
    if (old && RightPlace::IsDollOrPet(*old) && !(DiscardLastItem && RightPlace::IsDollOrPet(newcomer))) return false;
    if (!old || maxAcceptedItems != 1) return !IsFull();
    Ref<engine::Collider> pick = old->Physics()->DraggableCollider();
    return pick && pick->IsEnabled() && !pick->IsLocked();
}

void ZDSocket::AddToList(ZDDraggableObject* draggable) {
    if (!draggable || Holds(draggable)) return;
    socketDraggablesList.push_back(draggable);
    draggable->SetCurrentSocketParent(this);
    draggable->SetCurrentSocketTag(draggable->ContainsSocketTag(socketTag));
}

bool ZDSocket::FitsTurned(ZDDraggableObject& draggable, float angle) {
    TurnTo(draggable, angle);
    return IsFitting(*draggable.Physics());
}

// Where the tag puts the object, in its new parent. Called right after it got that parent.
Vec2 ZDSocket::LocalPlaceFor(ZDDraggableObject& draggable, const ZDSocketTag& tag) {
    Vec2 anchor = tag.offset;
    if (CalcFromBase) anchor.y += HeightAboveBase(draggable, tag.rotate);
    if (Ref<ZDSprites> sprites = draggable.Sprites()) sprites->SetMirror(tag.flipping);

    Vec2 place{GoToAnchorX ? anchor.x : draggable.LocalPositionX(),
               GoToAnchorY ? anchor.y : draggable.LocalPositionY()};
    OvverideDraggableLocalPosition.Raise(place);
    if (!MakeShureIsInsideCollider || GoToAnchorX) return place;

    float angle = draggable.LocalRotation();
    TurnTo(draggable, tag.rotate);
    Box own = Collider()->Bounds(), its = draggable.Physics()->DraggableCollider()->Bounds();
    TurnTo(draggable, angle);
    if (own.Size().x < its.Size().x) return {anchor.x, place.y};
    float side = Place().WorldScale().x < 0 ? -1 : 1;
    if (own.Min().x > its.Min().x) place.x += (own.Min().x - its.Min().x) * side;
    if (own.Max().x < its.Max().x) place.x += (own.Max().x - its.Max().x) * side;
    return place;
}

// How far the object's pivot lies above its lowest edge, at scale 1 and turned as the tag wants it.
float ZDSocket::HeightAboveBase(ZDDraggableObject& draggable, float angle) {
    Transform& place = draggable.Place();
    Transform* parent = place.Parent();
    Vec3 position = place.Position(), angles = place.Angles(), scale = place.Scale();
    int index = place.Index();
    place.SetParent(nullptr);
    place.SetScale({1, 1, scale.z});
    TurnTo(draggable, angle);
    float height = draggable.WorldPositionY() - draggable.Physics()->Foot();
    place.SetParent(parent, Keep::Local);
    place.SetIndex(index);
    place.SetPosition(position);
    place.SetAngles(angles);
    place.SetScale(scale);
    return height;
}

bool ZDSocket::CanRecieve(ZDDraggableObject* draggable) {
    RemoveNulls();
    return draggable && IsFitting(*draggable->Physics()) && HasRoomFor(*draggable);
}

bool ZDSocket::IsFitting(ZDPhysics& physics) {
    Ref<engine::Collider> pick = physics.DraggableCollider();
    return pick && IsFitting(pick->Bounds());
}
bool ZDSocket::IsFitting(const Box& bounds) { return IsFitting(bounds, Collider()->BoundsAtUnitScale()); }

bool ZDSocket::IsFitting(const Box& bounds, const Box& socketBounds) {
    float width = socketBounds.Size().x;
    if (objectsSplits >= 2 && Count() > 0 && socketTag.IsEqual(DefaultSocketTags::CharSitArea)) {
        if (Count() >= objectsSplits) return false;
        float seat = width / static_cast<float>(objectsSplits), left = INFINITY, right = INFINITY;  // to its neighbours
        for (const Ref<ZDDraggableObject>& held : socketDraggablesList) {
            if (!held) continue;
            float way = held->WorldPositionX() - bounds.center.x;
            if (way < 0) left = std::min(left, -way);
            else right = std::min(right, way);
        }
        // A free seat between two others takes it as a whole: no finger hits its middle to the pixel.
        bool between = left + right < INFINITY && left + right > 1.99f * seat;
        if (std::min(left, right) < seat && !between) return false;
    }
    if (!RemoveIfDraggableIsBigger) return true;
    if (RecieveIfMiddleInside && (bounds.center.x < socketBounds.Min().x || bounds.center.x > socketBounds.Max().x))
        return false;
    return bounds.Size().x < width && bounds.Size().y < socketBounds.Size().y;
}

// ---- letting go

bool ZDSocket::Remove(ZDDraggableObject* draggable) { return draggable && TakeOff(draggable, true); }
bool ZDSocket::ForceRemove(ZDDraggableObject* draggable) { return TakeOff(draggable, false); }

bool ZDSocket::TakeOff(ZDDraggableObject* draggable, bool withEvents) {
    Start();
    if (!Holds(draggable)) return false;
    Ref<ZDDraggableObject> item = draggable;
    RemoveOnBeforeRecieveObject(draggable);
    draggable->TriggerRemovedFromSocket(this, this);
    if (item && !draggable->HaveASocketParent()) {  // else a listener has put it into another one
        EndEnterAnimation(*draggable);
        ZDUtilities::FreeTransform(*draggable);
        draggable->SetCurrentSocketParent(nullptr);
        if (Ref<ZDSprites> sprites = draggable->Sprites()) sprites->SetMirror(FlipDirection::None);
        if (withEvents) draggable->ResetTransScaleAndRotationToDefault();
    }
    UpdateSorting();
    if (withEvents) {
        try {
            OnRemovedObject.Raise(this, item);
        } catch (...) {
            Log::Error(TextOf(std::current_exception()), this);
        }
    }
    if (ignoreWhenFull && maxAcceptedItems >= 0) Collider()->SetEnabled(true);
    return true;
}

void ZDSocket::Discard(ZDDraggableObject* draggable) {
    Ref<ZDDraggableObject> item = draggable;
    OnBeforeDiscardObject.Raise(this, item);
    Remove(item);
    if (item && !item->HaveASocketParent()) item->BeginDrop();
    OnDiscardObject.Raise(this, item);
}

void ZDSocket::RemoveAll() {
    RemoveNulls();
    for (const Ref<ZDDraggableObject>& held : std::vector(socketDraggablesList)) Remove(held);
}
void ZDSocket::DiscardAll() {
    RemoveNulls();
    for (const Ref<ZDDraggableObject>& held : std::vector(socketDraggablesList))
        if (Holds(held)) Discard(held);
}

ZDSocket::KeptFree ZDSocket::KeepFree(bool isNeeded) {
    KeptFree kept;
    if (!isNeeded) return kept;
    Start();  // a load may ask before it has received them
    kept.need = needed.lock();
    if (!kept.need) needed = kept.need = std::make_shared<bool>();
    if (std::ranges::none_of(socketDraggablesList,
                             [](const auto& held) { return held && RightPlace::IsLiving(*held); }))
        kept.shut = Collider()->Lock();
    return kept;
}
bool ZDSocket::MayReceive(ZDDraggableObject& newcomer) {
    const bool isForHim = Count() == 0 && RightPlace::IsLiving(newcomer) && !Collider()->IsLocked();
    return (needed.expired() || isForHim) && CanReceive.AllTrue(this, &newcomer);
}

void ZDSocket::DiscardThings(const ZDDraggableObject* but) {
    for (const Ref<ZDDraggableObject>& held : std::vector(socketDraggablesList))
        if (held && held != but && Holds(held) && !RightPlace::IsLiving(*held)) Discard(held);
}

void ZDSocket::RemoveNulls() {
    std::erase_if(socketDraggablesList, [](const Ref<ZDDraggableObject>& held) { return !held; });
}
void ZDSocket::RemoveOnBeforeRecieveObject(ZDDraggableObject* draggable) {
    std::erase_if(socketDraggablesList,
                  [&](const Ref<ZDDraggableObject>& held) { return held && held.Get() == draggable; });
}

// ---- what it holds

Ref<ZDDraggableObject> ZDSocket::GetDraggableAtIndex(int index) const {
    return socketDraggablesList.at(static_cast<size_t>(index));
}
bool ZDSocket::HasTag(const SensitiveType& tag) const { return tag == socketTag; }
int ZDSocket::Count() const { return static_cast<int>(socketDraggablesList.size()); }
Ref<ZDDraggableObject> ZDSocket::FirstChild() const {
    return socketDraggablesList.empty() ? nullptr : socketDraggablesList.front();
}
bool ZDSocket::AcceptMultipleObjects() const { return maxAcceptedItems < 0; }
const std::vector<Ref<ZDDraggableObject>>& ZDSocket::DraggablesList() const { return socketDraggablesList; }

Ref<engine::Collider> ZDSocket::Collider() {
    if (!eventCollider) Fill(eventCollider);
    return eventCollider;
}
Ref<ZDDraggableObject> ZDSocket::DraggableParent() const { return Owner().Above<ZDDraggableObject>(); }

void ZDSocket::UpdateSorting() {
    RemoveNulls();
    if (!SortingGroup().IsEnabled()) return;
    for (int i = 0; i < Count(); ++i) {
        ZDDraggableObject& held = *socketDraggablesList[static_cast<size_t>(i)];
        held.SetSortingOrder(i + 1);
        if (!sensitiveTargets.empty()) held.SetLocalPositionZ(0);
        held.SetSortingLayerID(SortingLayerID());
    }
}

void ZDSocket::PlayReceiveSound(ZDDraggableObject* draggable, const ZDSocketTag* tagData) {
    auto sounds = ZDSoundManager::Instance();
    if (!sounds) return;
    AudioClip* clip = recieveClip;
    float volume = VolumeOfEachVoice(), pitch = 1;
    if (!clip && tagData && tagData->enterClip) {
        clip = tagData->enterClip;
        if (draggable) volume = draggable->dropSoundVolume;
    }
    if (!clip && draggable)
        if (const auto* drop = sounds->GetDropData(draggable->dropSound)) {
            clip = drop->clip;
            pitch = draggable->dropPitch;
        }
    if (!clip) return;
    audioController = sounds->Get(clip, volume, Place());
    if (!audioController) return;
    audioController->SetVolume(volume);
    audioController->SetPitch(pitch);
    if (Ref<AudioListener> listener = sounds->Listener())
        audioController->SetWorldPositionZ(listener->Place().WorldPosition().z);
    if (Transform* parent = audioController->Place().Parent())
        audioController->Place().SetIndex(static_cast<int>(parent->Children().size()) - 1);
    audioController->Play();
}

// ---- what happens over it

void ZDSocket::EnterRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position) {
    ISensitive::EnterRegion(sender, draggable, position);
    OnDraggableEnterOverMe.Raise(this, draggable, position);
}
void ZDSocket::HoldOverRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position) {
    ISensitive::HoldOverRegion(sender, draggable, position);
    OnDraggableHoldOverMe.Raise(this, draggable, position);
    if (HoveringData* data = GetHoverData(draggable); data && !draggable->ContainsSocketTag(socketTag))
        data->hoverTime = 0;
}
void ZDSocket::LeaveRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position) {
    ISensitive::LeaveRegion(sender, draggable, position);
    OnDraggableExitOverMe.Raise(this, draggable, position);
}
void ZDSocket::DragOverRegion(Object*, ZDDraggableObject* draggable, Vec2 position) {
    OnDraggableDragOverMe.Raise(this, draggable, position);
}
void ZDSocket::DropOverRegion(Object*, ZDDraggableObject* draggable, Vec2 position) {
    OnDraggableDropOverMe.Raise(this, draggable, position);
}

void ZDSocket::Describe(TypeBuilder<ZDSocket>& type) {
    type.Name("Game", "Zandrel.Core.ZDSocket");
    type.Base<ISensitive, IResponse>();
    type.StartsLast();
    type.Event("OnBeforeReceivedObject", &ZDSocket::OnBeforeReceivedObject);
    type.Event("OnReceivedObject", &ZDSocket::OnReceivedObject);
    type.Event("OnRemovedObject", &ZDSocket::OnRemovedObject);
    type.Event("OnDiscardObject", &ZDSocket::OnDiscardObject);
    type.Event("OnBeforeDiscardObject", &ZDSocket::OnBeforeDiscardObject);
    type.Event("OnDraggableEnterOverMe", &ZDSocket::OnDraggableEnterOverMe);
    type.Event("OnDraggableHoldOverMe", &ZDSocket::OnDraggableHoldOverMe);
    type.Event("OnDraggableDragOverMe", &ZDSocket::OnDraggableDragOverMe);
    type.Event("OnDraggableExitOverMe", &ZDSocket::OnDraggableExitOverMe);
    type.Event("OnDraggableDropOverMe", &ZDSocket::OnDraggableDropOverMe);
    type.Field("socketTag", &ZDSocket::socketTag);
    type.Field("maxAcceptedItems", &ZDSocket::maxAcceptedItems);
    type.Field("DiscardLastItem", &ZDSocket::DiscardLastItem);
    type.Field("MoveAnimation", &ZDSocket::MoveAnimation);
    type.Field("GoToAnchorX", &ZDSocket::GoToAnchorX);
    type.Field("GoToAnchorY", &ZDSocket::GoToAnchorY);
    type.Field("CalcFromBase", &ZDSocket::CalcFromBase);
    type.Field("AnimSpeed", &ZDSocket::AnimSpeed);
    type.Field("RemoveIfDraggableIsBigger", &ZDSocket::RemoveIfDraggableIsBigger);
    type.Field("MakeShureIsInsideCollider", &ZDSocket::MakeShureIsInsideCollider);
    type.Field("RecieveIfMiddleInside", &ZDSocket::RecieveIfMiddleInside);
    type.Field("ignoreWhenFull", &ZDSocket::ignoreWhenFull);
    type.Field("UpAnimation", &ZDSocket::UpAnimation);
    type.Field("animateScale", &ZDSocket::animateScale);
    type.Field("UpDistance", &ZDSocket::UpDistance);
    type.Field("objectsSplits", &ZDSocket::objectsSplits);
    type.Field("recieveClip", &ZDSocket::recieveClip);
    type.Field("recieveVolume", &ZDSocket::recieveVolume);
    type.Method("SortCharacters", &ZDSocket::SortCharacters);
    type.Method("RemoveAll", &ZDSocket::RemoveAll);
    type.Method("DiscardAll", &ZDSocket::DiscardAll);
    type.Method("Discard", &ZDSocket::Discard);
    type.Method("Count", &ZDSocket::Count);
}
template struct Registered<ZDSocket>;
