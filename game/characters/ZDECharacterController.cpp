#include "game/characters/ZDECharacterController.h"
#include <algorithm>
#include <array>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/characters/parking/ZDEVisibility.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/characters/rules/ZDELimitSocketInteractionToOne.h"
#include "game/characters/wearables/Wearer.h"
#include "game/core/objects/SaveFlags.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/resting/RightPlace.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/world/ZDGameManager.h"
#include "game/kit/Holders.h"

// A doll's life, and how it answers fingers and sockets. ZDECharacterControllerPosture.cpp has the change
// of posture, ZDECharacterControllerLooks.cpp eyes, hair and colours, ZDECharacterControllerParking.cpp the shelf.

std::vector<Ref<ZDECharacterController>> ZDECharacterController::characters;

namespace {
constexpr int StaysBehindFlag = 16;  // on what a doll carries but cannot take along to another game

bool IsSeat(const ZDSocket& socket) { return socket.socketTag.IsEqual(DefaultSocketTags::CharSitArea); }

// A doll finds its place with its lap, and with its shins when it is set down on a seat feet first.
void ReachDownToShins(ZDPhysics& physics) {
    constexpr float Shins = -0.65f;  // below the middle of the body
    float top = physics.boxOffset.y + physics.boxSize.y / 2;
    float bottom = std::min(physics.boxOffset.y - physics.boxSize.y / 2, Shins);
    physics.boxSize.y = top - bottom;
    physics.boxOffset.y = (top + bottom) / 2;
}
}

void ZDECharacterController::Wake() {
    ZDInteractive::Wake();
    if (!IsEnabled()) return;
    characters.push_back(this);
    visualData.NormalHair();
    ShowWig();  // saved under a hat, its socket has to start once to know what it holds
    if (!visualData.eyesLaughRenderer || !visualData.hairRenderer2)
        Log::Error("<b>Please make sure you update the Character" + Owner().name +
                       "</b>\nSelect the character, Click ''Character Editor'' and close the new window. Done.",
                   this);
    Fill(draggableObject);

    const CharacterSocketData& body = socketData;
    for (ZDSocket* socket : {body.accesory, body.glasses, body.hat, body.gloveLeft, body.gloveRight, body.mask,
                             body.neck, body.rightHand, body.leftHand, body.wig, body.outfit, body.shoes})
        if (socket) socket->OnReceivedObject.Add(this, &ZDECharacterController::SocketRecieve);
    if (body.shoes) {
        body.shoes->OnReceivedObject.Add(this, &ZDECharacterController::StandOnSoles);
        body.shoes->OnRemovedObject.Add(this, &ZDECharacterController::StandOnSoles);
    }
    for (ZDSocket* hand : {body.leftHand, body.rightHand})
        if (hand) hand->draggableIgnoreInterogations.Add(this, &ZDECharacterController::SocketIgnoreChecks_Hands);
    if (body.wig) body.wig->CanReceive.Add(this, &ZDECharacterController::WouldShow);
    if (visualData.hairRenderer) hairColor = visualData.hairRenderer->color;
    UseOutlineAsPickCollider();
    ReachDownToShins(*draggableObject->Physics());

    for (const Ref<ZDSocket>& socket : Owner().AllBelow<ZDSocket>())
        if (!socket->Owner().Get<ZDELimitSocketInteractionToOne>())
            socket->Owner().Add<ZDELimitSocketInteractionToOne>();

    ForceUpdatePositions();
    FitSupportCollider();
}

// The pose data gives the polygon its shape.
void ZDECharacterController::UseOutlineAsPickCollider() {
    ZDPhysics& physics = *draggableObject->Physics();
    Ref<BoxCollider> box = As<BoxCollider>(physics.DraggableCollider());
    if (!box) return;
    DestroyNow(box);
    PolygonCollider& outline = Owner().Add<PolygonCollider>();
    outline.SetTrigger(true);
    physics.SetDraggableCollider(&outline);
}

void ZDECharacterController::OnEnabled() {
    EnableBody();
    ChangeState(CharState::Standing);
    CancelBlink();  // it went on while the doll was hidden
    OpenEyes();
}

void ZDECharacterController::Start() {
    PrepareForShelf();
    draggableObject->socketIgnoreInterogations.Add(this, &ZDECharacterController::ShouldIgnoreSocket);
    StartRoutine(SettleOnceGameRuns());
}

Routine ZDECharacterController::SettleOnceGameRuns() {
    while (!ZDGameManager::Instance() || !ZDGameManager::Instance()->GameStarted) co_await NextFrame();
    co_await EndOfFrame();
    ForceUpdatePositions();
    Place().SetScale({1, 1, 1});
    Visibility()->isVisibleStatus = ZDEVisibility::VisibleStatus::Unknown;  // out of view, it is parked in a second
}

void ZDECharacterController::OnDestroyed() {
    ZDInteractive::OnDestroyed();
    std::erase_if(characters, [this](const Ref<ZDECharacterController>& each) { return each.Id() == Id(); });
    if (visibility) Destroy(&visibility->Owner());  // it may stand elsewhere
    gap.Remove();
}

Ref<ZDDraggableObject> ZDECharacterController::DraggableObject() {
    if (!draggableObject) Fill(draggableObject);
    return draggableObject;
}
void ZDECharacterController::SetDraggableObject(ZDDraggableObject* draggable) { draggableObject = draggable; }

const std::string& ZDECharacterController::GetGroupString(CharacterBodyType body, CharacterGender sex) {
    static const std::array<std::array<std::string, 2>, 4> groups{{{"AdultMale", "AdultFemale"},
                                                                   {"TeenagerMale", "TeenagerFemale"},
                                                                   {"ChildMale", "ChildFemale"},
                                                                   {"BabyMale", "BabyFemale"}}};
    return groups.at(static_cast<size_t>(body)).at(static_cast<size_t>(sex));
}

void ZDECharacterController::EmptyHands() {
    for (ZDSocket* hand : {socketData.leftHand, socketData.rightHand})
        if (hand) hand->DiscardThings();
}

void ZDECharacterController::HideCharacter() {
    for (ZDSocket* hand : {socketData.leftHand, socketData.rightHand})
        if (hand) hand->DiscardAll();
    if (Ref<ZDSocket> seat = Kit::SocketOf(*this)) seat->Discard(DraggableObject());
    forcedHidden = true;
    SetActive(false);
}

void ZDECharacterController::ShowCharacter() {
    SetActive(true);
    forcedHidden = false;
}

// ---- what it takes, and where it goes

void ZDECharacterController::SocketRecieve(Object* sender, ZDDraggableObject* draggable) {
    FitOnBody(sender, *draggable);
    SceneObject& item = draggable->Owner();
    if (!IsSaved(item)) return;
    Ref<ZDShareItem> share = item.Get<ZDShareItem>();
    item.hideFlags = share && share->enabledSharing ? 0 : item.hideFlags | StaysBehindFlag;
    if (Ref<ZDSocket> socket = As<ZDSocket>(sender); socket && SocketIgnoreChecks(draggable))
        socket->Discard(draggable);
}

// What a small hand holds by its top, a basket or a mop, stands on the ground beside the doll.
void ZDECharacterController::FitOnBody(const Object* place, ZDDraggableObject& thing) {
    if (place != socketData.leftHand && place != socketData.rightHand) return;
    const float soles = DraggableObject()->Physics()->DraggableCollider()->Bounds().Min().y;
    const float below = soles - thing.Physics()->Foot();
    if (below > 0) thing.SetWorldPositionY(thing.WorldPositionY() + below);
}

bool ZDECharacterController::SocketIgnoreChecks(ZDDraggableObject* draggable) {
    return bodyType == CharacterBodyType::Baby && draggable->Owner().Get<ZDEPetController>();
}

bool ZDECharacterController::SocketIgnoreChecks_Hands(ZDDraggableObject* draggable, Vec2) {
    return SocketIgnoreChecks(draggable);
}

// Only adults and teenagers carry a baby, and nobody climbs onto a mannequin.
bool ZDECharacterController::ShouldIgnoreSocket(ZDSocket* socket) {
    using enum CharacterBodyType;
    Wearer carrier(socket);
    if (!carrier.character) return carrier.mannequin;
    return bodyType == Baby && (carrier.BodyType() == Child || carrier.BodyType() == Baby);
}

void ZDECharacterController::OnOverSocketEnter(Object*, ZDSocket* socket) {
    if ((IsSeat(*socket) || RightPlace::IsBed(*socket)) && socket->CanRecieve(DraggableObject()))
        ChangeState(CharState::Sitting);
}

void ZDECharacterController::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (RightPlace::IsBed(*socket)) {
        if (_charState == CharState::Sleeping) ApplyPose(Inactive::Skip);  // a bunk hands her on, under another blanket
        ChangeState(CharState::Sleeping);
    }
    if (!IsSeat(*socket)) return;
    FitSupportCollider();
    ChangeState(CharState::Sitting);
    socket->SortCharacters();
}

void ZDECharacterController::OnOverSocketExit(Object*, ZDSocket* socket) {
    for (ZDSocket* hand : {socketData.leftHand, socketData.rightHand})
        if (hand) hand->SetActive(true);
    ZDSocket* current = DraggableObject()->CurrentSocketParent();
    if (!current || current == socket) ChangeState(CharState::Standing);
}

// A seat or bed has thrown it out, and no finger was there to pick it up.
void ZDECharacterController::OnAir(Object*) { ChangeState(CharState::Standing); }

// ---- fingers

void ZDECharacterController::OnPressed(Object*, Vec2) {
    OnPointerDownEvent.Raise(this);
    gestures.Begin(*this, *DraggableObject(), OnHoldNotMovedEvent);
}

void ZDECharacterController::OnTapped(Object*, Vec2) {
    gestures.Tap(*this, OnDoubleClickEvent);
    OnPointerUpEvent.Raise(this);
}

void ZDECharacterController::OnPointerDown(Object*, Vec2 finger) {
    TakeOffShelf();
    ChangeState(CharState::Standing);
    DraggableObject()->Physics()->UpdateDragColliderHeight();
    CheckMenu(finger);
}

void ZDECharacterController::OnPointerHold(Object*, Vec2 finger) { CheckMenu(finger); }

void ZDECharacterController::OnPointerUp(Object*, Vec2 finger) {
    if (DraggableObject()->DoNotHaveASocketParent()) ChangeState(CharState::Standing);
    DropOntoShelf(finger);
    OnPointerUpEvent.Raise(this);
}

void ZDECharacterController::Describe(TypeBuilder<ZDECharacterController>& type) {
    using Self = ZDECharacterController;
    type.Name("Game", "Zandrel.Extensions.ZDECharacterController");
    type.Base<ZDInteractive, BottomMenu::IMenuLayoutElement>();
    type.Event("OnStateChanged", &Self::OnStateChanged);
    type.Event("OnSleep", &Self::OnSleep);
    type.Event("OnSit", &Self::OnSit);
    type.Event("OnStand", &Self::OnStand);
    type.Event("OnPointerDownEvent", &Self::OnPointerDownEvent);
    type.Event("OnPointerUpEvent", &Self::OnPointerUpEvent);
    type.Event("OnDoubleClickEvent", &Self::OnDoubleClickEvent);
    type.Event("OnHoldNotMovedEvent", &Self::OnHoldNotMovedEvent);
    type.Event("OnBecameVisible", &Self::OnBecameVisible);
    type.Event("OnBecameInvisible", &Self::OnBecameInvisible);
    type.Event("onManualAddToMenu", &Self::onManualAddToMenu);
    type.Field("bodyType", &Self::bodyType);
    type.Field("gender", &Self::gender);
    type.Field("visualData", &Self::visualData);
    type.Field("socketData", &Self::socketData);
    type.Field("addToMenu", &Self::addToMenu);
    type.Field("forcedHidden", &Self::forcedHidden);
    type.Field("skinColor", &Self::skinColor);
    type.Method("charState", &Self::charState);
    type.Method("ChangeState", &Self::ChangeState);
    type.Method("ChangeToStanding", &Self::ChangeToStanding);
    type.Method("ChangeToSit", &Self::ChangeToSit);
    type.Method("ForceUpdatePositions", &Self::ForceUpdatePositions);
    type.Method("HideCharacter", &Self::HideCharacter);
    type.Method("ShowCharacter", &Self::ShowCharacter);
    type.Method("IsInMenu", &Self::IsInMenu);
    type.Method("OwnedByMenu", &Self::OwnedByMenu);
    type.Method<void, Self, bool, bool, bool>("ForceAddToMenu", &Self::ForceAddToMenu);
    type.Method("OpenEyes", &Self::OpenEyes);
    type.Method("CloseEyes", &Self::CloseEyes);
    type.Method("OpenCharacterEyes", &Self::OpenCharacterEyes);
    type.Method("CloseCharacterEyes", &Self::CloseCharacterEyes);
    type.Method("HideWig", &Self::HideWig);
    type.Method("ShowWig", &Self::ShowWig);
    type.Method("HandleHatRemove", &Self::HandleHatRemove);
    type.Method("HandleWigDiscard", &Self::HandleWigDiscard);
    type.Method("Personality", &Self::Personality);
    type.Method("ChangeHairColor", &Self::ChangeHairColor);
    type.Method("ChangeBackHairColor", &Self::ChangeBackHairColor);
    type.Method("ChangeSkinColor", &Self::ChangeSkinColor);
    type.Method("ChangeSkinColorBack", &Self::ChangeSkinColorBack);
    type.Method("hasShampooPS", &Self::hasShampooPS);
    type.Method("addShampoo", &Self::addShampoo);
    type.Method("removeShampooPS", &Self::removeShampooPS);
}
template struct Registered<ZDECharacterController>;
