#include "game/core/objects/ZDDraggableObject.h"
#include <algorithm>
#include <utility>
#include "engine/animation/StateMachine.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/LentList.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Fingers.h"
#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDPlacementCollider.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/shelf/BottomMenu.h"
#include "game/core/sockets/ZDSensitiveTargetBase.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/utilities/ZDUtilities.h"

// What a draggable is and what others ask of it. ZDDraggableObjectHold.cpp has the drag,
// ZDDraggableObjectRelease.cpp how it ends.

static Ref<ZDSocket> SocketAround(ZDDraggableObject& thing) {
    Transform* parent = thing.Place().Parent();
    if (!parent) return nullptr;
    Ref<ZDSocket> socket = parent->Owner().Get<ZDSocket>();
    if (!socket && parent->Parent() && parent->Owner().Get<ZDSensitiveTargetBase>())
        socket = parent->Parent()->Owner().Get<ZDSocket>();
    return socket;
}

void ZDDraggableObject::FindStartSocket() {
    if (startSocket != FoundAtWake) return;
    Ref<ZDSocket> socket = SocketAround(*this);
    Ref<ZDIdentifier> identifier = socket ? ZDUtilities::GetIdentifier(*socket) : nullptr;
    startSocket = identifier ? identifier->ID : StartsOutside;
}

void ZDDraggableObject::Wake() {
    isMoving = false;  // a copy of what a finger carries is in none
    fsm = Owner().Get<StateMachine>();
    FindStartSocket();
    if (SocketAround(*this)) dropSoundVolume = 1;  // one hears it fall out
    if (startXPos == 0 && startYPos == 0) {
        startXPos = WorldPositionX();
        startYPos = WorldPositionY();
    }
    // Older saves hold things askew that were once taken off a swing.
    if (pointerDownPosition != Vec2{} && ZDPlacementCollider::Under(*this)) SetLocalRotation(0);
}

void ZDDraggableObject::OnDisabled() {
    bool wasHeld = isMoving;
    bool dies = IsEnabled() && Owner().IsActiveInHierarchy();  // nothing else would have ended it
    fallingRoutine = rollingRoutine = resetScaleAndRotateRoutine = {};
    if (!dies) LetGo();
    else if (wasHeld && currentSensitive) currentSensitive->LeaveRegion(this, this, lastWorldPosition);
    if (dies || !IsAlive()) return;

    StopRoutine(std::exchange(scaleAndRotateRoutine, {}));
    if (Ref<ZDSprites> sprites = Sprites()) {
        sprites->SetScale({1, 1});
        sprites->SetLocalRotation(defaultRotation);
    }
    // Taken out of a finger it has no parent, and so belongs to no room.
    if (wasHeld && !isMoving && !Place().Parent()) BeginDrop();
}

Ref<ZDPhysics> ZDDraggableObject::Physics() {
    if (!_physics) Fill(_physics);
    return _physics;
}

Ref<ZDSprites> ZDDraggableObject::Sprites() {
    if (!_sprites && IsAlive()) _sprites = Owner().Below<ZDSprites>(Inactive::Include);
    return _sprites;
}

Ref<ZDSocket> ZDDraggableObject::HoldingSocket() const { return HaveASocketParent() ? _currentSocketParent : nullptr; }
Ref<ZDSocket> ZDDraggableObject::SocketBelow() const { return HaveASocketParent() ? nullptr : _currentSocketParent; }
Ref<ZDSocket> ZDDraggableObject::CurrentSocketParent() const { return _currentSocketParent; }
void ZDDraggableObject::SetCurrentSocketParent(ZDSocket* socket) { _currentSocketParent = socket; }
const ZDSocketTag* ZDDraggableObject::CurrentSocketTag() const {
    return _hasSocketTag ? &_currentSocketTagParent : nullptr;
}
void ZDDraggableObject::SetCurrentSocketTag(const ZDSocketTag* tag) {
    _hasSocketTag = tag;
    if (tag) _currentSocketTagParent = *tag;
}

bool ZDDraggableObject::IsInFinger(const Component& part) {
    LentList<Ref<ZDDraggableObject>> carriers;
    part.Owner().AllAbove(*carriers);
    return std::ranges::any_of(*carriers, [](const auto& carrier) { return carrier->isMoving; });
}

bool ZDDraggableObject::IsWithSomebody() const {
    Transform* parent = Place().Parent();
    return isMoving || (parent && parent->Owner().Above<ZDDraggableObject>());
}

bool ZDDraggableObject::IsPressed() const {
    auto fingers = ZDCameraManager::Instance();
    return !isMoving && fingers && fingers->FingerOn(this) != Fingers::None;
}

bool ZDDraggableObject::IsUnderFinger() const {
    auto fingers = ZDCameraManager::Instance();
    LentList<Ref<IRequireOrderAndLayerUpdate>> parts;
    Owner().AllBelow(*parts);
    return fingers && std::ranges::any_of(*parts, [&](const auto& part) {
               return fingers->FingerOn(dynamic_cast<const IInput*>(part.Get())) != Fingers::None;
           });
}

bool ZDDraggableObject::IsInUse() const {
    if (IsWithSomebody() || IsPressed() || HaveASocketParent()) return true;
    LentList<Ref<ZDSocket>> places;
    Owner().AllBelow(*places);
    return std::ranges::any_of(*places, [](const Ref<ZDSocket>& place) { return !place->DraggablesList().empty(); });
}

bool ZDDraggableObject::IsVisibleByCamera() {
    Ref<SpriteRenderer> main = Sprites()->MainSprite();
    return main && main->IsVisible();
}

// A cake waits over the mouth to which its tray is held.
template <class Thing> static Thing* HeldOverRegion(Thing& thing) {
    if (thing.currentSensitive && thing.currentSensitive->GetHoverData(&thing)) return &thing;
    Transform* parent = thing.Place().Parent();
    Ref<ZDDraggableObject> carrier = parent ? parent->Owner().Above<ZDDraggableObject>() : nullptr;
    return carrier ? HeldOverRegion<Thing>(*carrier) : nullptr;
}

static HoveringData* HoverDataOf(const ZDDraggableObject& thing) {
    const ZDDraggableObject* held = HeldOverRegion(thing);
    return held ? held->currentSensitive->GetHoverData(held) : nullptr;
}

float ZDDraggableObject::TimeHoverSocket() const {
    const HoveringData* data = HoverDataOf(*this);
    return data ? data->hoverTime : 0;
}

void ZDDraggableObject::SetTimeHoverSocket(float seconds) {
    if (HoveringData* data = HoverDataOf(*this)) data->hoverTime = seconds;
}

void ZDDraggableObject::NoteUse() {
    ZDDraggableObject* held = HeldOverRegion(*this);
    if (!held) return;
    held->currentSensitive->GetHoverData(held)->wasUsed = true;
    held->usedAt = held->pointerHoldPosition;
    if (!std::exchange(held->wasUsed, true)) held->FindGoal(held->usedAt);  // the finger may lift in this frame
}

void ZDDraggableObject::NoteWork(float seconds) {
    if (lastWork >= Clock::Frame()) return;
    workTime = std::exchange(lastWork, Clock::Frame()) == Clock::Frame() - 1 ? workTime + Clock::FrameTime : 0;
    isAtWork = workTime < seconds;
    if (!isAtWork) NoteUse();
}

void ZDDraggableObject::NoteWorkBeside(float seconds) {
    NoteWork(seconds);
    lastWorkBeside = Clock::Frame();
    wasUsed = true;  // a kettle on the mug in her hand
    usedAt = pointerHoldPosition;
}

void ZDDraggableObject::WaitWhenLetGo(float seconds) {
    lastWork = Clock::Frame() + Clock::Frames(seconds);
    isAtWork = true;
}

Ref<ZDPlacementCollider> ZDDraggableObject::CurrentPlacementParent() const { return ZDPlacementCollider::Under(*this); }
bool ZDDraggableObject::IsFalling() const { return static_cast<bool>(fallingRoutine); }

const ZDSocketTag* ZDDraggableObject::ContainsSocketTag(const SensitiveType& socketType) const {
    if (const ZDSocketTag* tag = ContainsTagType(socketType.name)) return tag;
    // Some kinds of socket need no tag: the bin; the balloon's bag, which takes every thing that can travel; a floor
    // for anything, such as a lift's, on which dolls stand as they do elsewhere; and baskets and chests, which keep
    // whatever fits a hand, and rucksacks, which keep clothes too, unless it is a basket or somebody with hands itself.
    static const ZDSocketTag bin({"Miscs\\TrashCan"}, {}), bag({"Miscs\\TravelBag"}, {}), any({"Miscs\\Anything"}, {}),
        basket({"Kitchen\\Larder"}, {}), chest({"Living\\ToyChest"}, {0, 0.2f}), rucksack({"Miscs\\Rucksack"}, {});
    if (socketType == any.socketTag) {
        const ZDSocketTag* standing = ContainsTagType("Default\\CharStandArea");
        return standing ? standing : &any;
    }
    if (socketType == bag.socketTag)
        return ZDShareItem::Travels(Owner()) && !BottomMenu::IsDoll(Owner()) ? &bag : nullptr;
    for (const ZDSocketTag* keeper : {&basket, &chest, &rucksack})
        if (socketType == keeper->socketTag) {
            const std::string_view use = keeper == &rucksack ? "Default\\Char" : "Default\\CharLeftHand";
            auto isFor = [&](const ZDSocketTag& tag) { return tag.socketTag.name.starts_with(use); };
            bool isKept = std::ranges::any_of(socketTags, isFor) && !Owner().Below<ZDSocket>(Inactive::Include);
            return isKept ? keeper : nullptr;
        }
    return socketType == bin.socketTag && canBeDestroyed && !RightPlace::IsLiving(*this) ? &bin : nullptr;
}

const ZDHoverTag* ZDDraggableObject::ContainsHoverTag(const SensitiveType& hoverType) const {
    auto found = std::ranges::find(hoverTags, hoverType, &ZDHoverTag::hoverTag);
    return found == hoverTags.end() ? nullptr : &*found;
}

const ZDSocketTag* ZDDraggableObject::ContainsTagType(std::string_view socketTypeName) const {
    for (const ZDSocketTag& tag : socketTags)
        if (tag.socketTag.name == socketTypeName) return &tag;
    return nullptr;
}

bool ZDDraggableObject::ShouldIgnore(const SpriteRenderer& ren) const {
    return ren.Owner().Above<ZDDraggableObject>().Get() != this;
}

Rectangle ZDDraggableObject::SpriteBounds() {
    Rectangle bounds = ZDUtilities::CalculateBoundsFromRenderers(
        Owner(), Physics()->customBounds, [this](const SpriteRenderer& ren) { return ShouldIgnore(ren); });
    if (bounds.IsEmpty()) return {WorldPositionX(), WorldPositionY(), 0, 0};
    return bounds;
}

void ZDDraggableObject::RefitPickCollider() {
    if (Physics() && recalcCollider) Sprites()->AtFullSize([&] { Physics()->UpdateDragCollider(); });
}

// ---- called by sockets

void ZDDraggableObject::PreReceivedBySocket(ZDSocket* socket, const ZDSocketTag* tagData) {
    SetCurrentSocketParent(socket);
    SetCurrentSocketTag(tagData ? tagData : ContainsSocketTag(socket->socketTag));
    OnBeforeSocketReceieve.Raise(this, socket);
    RefitPickCollider();
}

void ZDDraggableObject::ReceivedBySocket(ZDSocket* socket, const ZDSocketTag* tagData, bool playSound) {
    SetCurrentSocketParent(socket);
    SetCurrentSocketTag(tagData ? tagData : ContainsSocketTag(socket->socketTag));
    if (_hasSocketTag && playSound) PlayReceivedSound(*socket);
    OnOverSocketRecieve.Raise(this, socket);
}

void ZDDraggableObject::PlayReceivedSound(ZDSocket& socket) {
    Ref<ZDSoundManager> sounds = ZDSoundManager::Instance();
    if (!sounds) return;
    AudioClip* clip = socket.recieveClip;
    if (!clip)
        if (const auto* drop = sounds->GetDropData(dropSound)) clip = drop->clip;
    Ref<ZDAudioController> voice = sounds->ReserveVoice(clip, Place());
    if (!voice) return;
    auto bounds = ZDCameraBounds::Instance();
    voice->Place().SetWorldPosition({WorldPosition(), bounds ? bounds->WorldPositionZ() : WorldPositionZ()});
    voice->SetLockZToCamera(true);
    voice->SetPitch(socket.recieveClip ? 1 : dropPitch);  // the socket plays its own sound too, and it may be a note
    voice->SetVolume(socket.VolumeOfEachVoice());
    voice->Play();
    DestroyAfter(&voice->Owner(), 2);
}

void ZDDraggableObject::PlayDropSound() {
    // Two colliders may tell of one landing: the floor and what stands on it.
    if (std::exchange(lastDropSound, Clock::Frame()) == Clock::Frame()) return;
    auto sounds = ZDSoundManager::Instance();
    if (!sounds) return;
    Ref<ZDAudioController> voice = sounds->Play(dropSound, 1, Place());
    if (!voice) return;
    voice->SetPitch(dropPitch);
    voice->SetWorldPositionZ(ZDCameraBounds::Instance()->WorldPositionZ());
}

void ZDDraggableObject::TriggerRemovedFromSocket(Object*, ZDSocket* socket) { OnRemovedFromSocket.Raise(this, socket); }

bool ZDDraggableObject::HaveASocketParent() const { return _currentSocketParent && _currentSocketParent->Holds(this); }
bool ZDDraggableObject::DoNotHaveASocketParent() const { return !_currentSocketParent; }
bool ZDDraggableObject::IsKeptBySocket() const {
    return _currentSocketParent && _hasSocketTag && !_currentSocketTagParent.onlyDetectHover;
}

bool ZDDraggableObject::IsWantedBelow() const { return goal.place || IsKeptBySocket(); }
bool ZDDraggableObject::IsGoingTo(const ZDSocket& socket) const { return goal.place.Get() == &socket; }

void ZDDraggableObject::ResetHoverTime() { SetTimeHoverSocket(0); }

// ---- events in another's name

void ZDDraggableObject::SimulateOnPointerDown(ZDDraggableObject* draggable, Object* sender, Vec2 pos) {
    draggable->OnPointerDown.Raise(sender, pos);
    if (draggable->fsm) draggable->fsm->SendEvent("OnPointerDown");
}
void ZDDraggableObject::SimulateOnPointerHold(ZDDraggableObject* draggable, Object* sender, Vec2 pos) {
    draggable->OnPointerHold.Raise(sender, pos);
}
void ZDDraggableObject::SimulateOnPointerUp(ZDDraggableObject* draggable, Object* sender, Vec2 pos) {
    draggable->OnPointerUp.Raise(sender, pos);
    if (draggable->fsm) draggable->fsm->SendEvent("OnPointerUp");
}

#define SIMULATE(event, type, name)                                                                                    \
    void ZDDraggableObject::Simulate##event(ZDDraggableObject* draggable, Object* sender, type name) {                 \
        if (draggable) draggable->event.Raise(sender, name);                                                           \
    }
SIMULATE(OnPointerDrag, Vec2, pos)
SIMULATE(OnTapped, Vec2, pos)
SIMULATE(OnOverSocketEnter, ZDSocket*, socket)
SIMULATE(OnOverSocketDrag, ZDSocket*, socket)
SIMULATE(OnOverSocketHold, ZDSocket*, socket)
SIMULATE(OnOverSocketExit, ZDSocket*, socket)
SIMULATE(OnOverSocketUp, ZDSocket*, socket)
SIMULATE(OnOverSocketRecieve, ZDSocket*, socket)
SIMULATE(OnRemovedFromSocket, ZDSocket*, socket)
SIMULATE(OnOverHoverEnter, ZDHovering*, hover)
SIMULATE(OnOverHoverExit, ZDHovering*, hover)
SIMULATE(OnOverHoverHold, ZDHovering*, hover)
SIMULATE(OnOverHoverDrag, ZDHovering*, hover)
SIMULATE(OnOverHoverUp, ZDHovering*, hover)
SIMULATE(OnGroundDroped, const Collision&, collision)
SIMULATE(OnGroundPlaced, Collider*, collider)
#undef SIMULATE
void ZDDraggableObject::SimulateOnEndRotation(ZDDraggableObject* draggable, Object* sender) {
    if (draggable) draggable->OnEndRotation.Raise(sender);
}
void ZDDraggableObject::SimulateOnEndResetRotation(ZDDraggableObject* draggable, Object* sender) {
    if (draggable) draggable->OnEndResetRotation.Raise(sender);
}
void ZDDraggableObject::SimulateOnAir(ZDDraggableObject* draggable, Object* sender) {
    if (draggable) draggable->OnAir.Raise(sender);
}

void ZDDraggableObject::Pointer::Describe(TypeBuilder<Pointer>& type) {
    type.Name("Game", "Zandrel.Core.ZDDraggableObject+Pointer");
    type.Field("sound", &Pointer::sound);
    type.Field("volume", &Pointer::volume);
}
template struct Registered<ZDDraggableObject::Pointer>;

void ZDDraggableObject::Describe(TypeBuilder<ZDDraggableObject>& type) {
    using Self = ZDDraggableObject;
    type.Name("Game", "Zandrel.Core.ZDDraggableObject");
    type.Base<IRequireOrderAndLayerUpdate, IInput, ContactReceiver>();
    type.Field("draggableOffset", &Self::draggableOffset);
    type.Field("draggableScale", &Self::draggableScale);
    type.Field("draggableRotation", &Self::draggableRotation);
    type.Field("defaultRotation", &Self::defaultRotation);
    type.Field("recalcCollider", &Self::recalcCollider);
    type.Field("dropSound", &Self::dropSound);
    type.Field("dropPitch", &Self::dropPitch);
    type.Field("pointerDown", &Self::pointerDown);
    type.Field("pointerHold", &Self::pointerHold);
    type.Field("pointerUp", &Self::pointerUp);
    type.Field("socketTags", &Self::socketTags);
    type.Field("hoverTags", &Self::hoverTags);
    type.Field("startXPos", &Self::startXPos);
    type.Field("startYPos", &Self::startYPos);
    type.Field("startSocket", &Self::startSocket);
    type.Field("pointerDownPosition", &Self::pointerDownPosition);
    type.Field("pointerHoldPosition", &Self::pointerHoldPosition);
    type.Field("pointerUpPosition", &Self::pointerUpPosition);
    type.Field("mouseDelta", &Self::mouseDelta);
    type.Field("lastWorldPosition", &Self::lastWorldPosition);
    type.Field("startPositionWhenPointerIsDown", &Self::startPositionWhenPointerIsDown);
    type.Field("positionWhenPointerIsUp", &Self::positionWhenPointerIsUp);
    type.Field("pointerOffset", &Self::pointerOffset);
    type.Field("offsetAnimationProgress", &Self::offsetAnimationProgress);
    type.Field("ignoredHeightOverDragables", &Self::ignoredHeightOverDragables);
    type.Field("expectedHeight", &Self::expectedHeight);
    type.Field("isOnCollision", &Self::isOnCollision);
    type.Field("isMoving", &Self::isMoving);
    type.Field("ignoreDropOverDragables", &Self::ignoreDropOverDragables);
    type.WorkedOut("currentPlacementParent", &Self::CurrentPlacementParent);
    type.Field("timeOverNavigator", &Self::timeOverNavigator);
    type.Field("lastNavigator", &Self::lastNavigator);
    type.Field("currentSensitive", &Self::currentSensitive);
    type.Field("tapStart", &Self::tapStart);
    type.Field("tapDelay", &Self::tapDelay);
    type.Field("tapTimerInMenu", &Self::tapTimerInMenu);
    type.Field("canBeDestroyed", &Self::canBeDestroyed);
    type.Field("currentHoverObject", &Self::currentHoverObject);
    type.WorkedOut("IgnoreTriggerWhenNotDroppedOnGround", &Self::IsFalling);

    type.Event("OnPressed", &Self::OnPressed);
    type.Event("OnPointerDown", &Self::OnPointerDown);
    type.Event("OnPointerHold", &Self::OnPointerHold);
    type.Event("OnPointerUp", &Self::OnPointerUp);
    type.Event("OnPointerDrag", &Self::OnPointerDrag);
    type.Event("OnEndRotation", &Self::OnEndRotation);
    type.Event("OnEndResetRotation", &Self::OnEndResetRotation);
    type.Event("OnTapped", &Self::OnTapped);
    type.Event("OnOverSocketEnter", &Self::OnOverSocketEnter);
    type.Event("OnOverSocketDrag", &Self::OnOverSocketDrag);
    type.Event("OnOverSocketHold", &Self::OnOverSocketHold);
    type.Event("OnOverSocketExit", &Self::OnOverSocketExit);
    type.Event("OnOverSocketUp", &Self::OnOverSocketUp);
    type.Event("OnOverSocketRecieve", &Self::OnOverSocketRecieve);
    type.Event("OnBeforeSocketReceieve", &Self::OnBeforeSocketReceieve);
    type.Event("OnRemovedFromSocket", &Self::OnRemovedFromSocket);
    type.Event("OnOverHoverEnter", &Self::OnOverHoverEnter);
    type.Event("OnOverHoverExit", &Self::OnOverHoverExit);
    type.Event("OnOverHoverHold", &Self::OnOverHoverHold);
    type.Event("OnOverHoverDrag", &Self::OnOverHoverDrag);
    type.Event("OnOverHoverUp", &Self::OnOverHoverUp);
    type.Event("OnGroundDroped", &Self::OnGroundDroped);
    type.Event("OnGroundPlaced", &Self::OnGroundPlaced);
    type.Event("OnAir", &Self::OnAir);
    type.Method("LetGo", &Self::LetGo);
    type.Method("BeginDrop", &Self::BeginDrop);
    type.Method("ResetToInitialPosition", &Self::ResetToInitialPosition);
}
template struct Registered<ZDDraggableObject>;
