#include "game/characters/wearables/ZDEGloves.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/SpriteRenderer.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/wearables/Wearer.h"
#include "game/characters/wearables/ZDECharacterMannequin.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Choices.h"

namespace {
constexpr float BabyHandAngle = 4.53f;

bool IsLeftGlove(const ZDSocket& socket) { return socket.socketTag.IsEqual(DefaultSocketTags::CharGloveLeft); }
bool IsRightGlove(const ZDSocket& socket) { return socket.socketTag.IsEqual(DefaultSocketTags::CharGloveRight); }

// A doll whose behaviour is switched off is only carried about, and wears no gloves.
Wearer GloveWearer(const Component* part) {
    Wearer wearer(part);
    if (wearer.character && !wearer.character->IsEnabled()) wearer.character = nullptr;
    return wearer;
}

Ref<ZDSocket> OtherGloveSocket(const ZDSocket& socket) {
    Wearer wearer = GloveWearer(&socket);
    if (!wearer) return nullptr;
    return IsLeftGlove(socket) ? wearer.Sockets().gloveRight : wearer.Sockets().gloveLeft;
}

float HandSizeOf(const Wearer& wearer) {
    if (!wearer) return 1;
    switch (wearer.BodyType()) {
    case CharacterBodyType::Teenager: return 0.67f;
    case CharacterBodyType::Child: return 0.55f;
    case CharacterBodyType::Baby: return 0.53f;
    default: return wearer.character && wearer.character->gender == CharacterGender::Female ? 0.93f : 1;
    }
}
}

void ZDEGloves::Wake() {
    type = ClothType::GLOVE;
    ZDEClothItem::Wake();
}

void ZDEGloves::Start() {
    Ref<ZDSocket> socket = Owner().Above<ZDSocket>();
    if (Previews::IsPreview(Owner()) && socket && IsRightGlove(*socket))
        OnStateChanged(GetCurrentPersonState(nullptr, nullptr, socket));
}

// ---- size and turn

void ZDEGloves::SetScale(ZDSocket* socket) {
    if (!socket) return draggableObject->SetScale(oScale);
    float size = HandSizeOf(GloveWearer(socket));
    draggableObject->SetScale({IsLeftGlove(*socket) ? -size : size, size});
}

void ZDEGloves::ActAsPreview(ZDSocket* socket, bool) { SetScale(socket); }

void ZDEGloves::Socket_OnDiscardObject(Object*, ZDDraggableObject* draggable) {
    if (draggable) draggable->SetScale(oScale);
}

void ZDEGloves::UpdateColliders() {
    RefitColliders();
    Collider& pick = *draggableObject->Physics()->DraggableCollider();
    if (currentCharacter && currentCharacter->charState() == CharState::Sleeping) pick.SetOffset({0, -pick.Offset().y});
}

void ZDEGloves::OnPointerDown(Object*, Vec2) { UpdateColliders(); }
void ZDEGloves::OnPointerUp(Object*, Vec2) { UpdateColliders(); }

std::string_view ZDEGloves::GetCurrentPersonState(ZDECharacterController* character, ZDECharacterMannequin* mannequin,
                                                  ZDSocket* socket) const {
    if (!character && !mannequin) {
        Wearer wearer = GloveWearer(socket ? static_cast<const Component*>(socket) : this);
        character = wearer.character;
        mannequin = wearer.mannequin;
    }
    if (mannequin) return Kit::NameOfChoice(mannequin->outfitState);
    return Kit::NameOfChoice(character ? character->charState() : CharState::Standing);
}

void ZDEGloves::OnStateChanged(CharState state) { OnStateChanged(Kit::NameOfChoice(state)); }

void ZDEGloves::OnStateChanged(std::string_view state) {
    Wearer wearer = GloveWearer(this);
    if (!wearer) return;
    ZDUtilities::SocketTagTransform(Owner().Above<ZDSocket>(), draggableObject, false);
    if (wearer.BodyType() == CharacterBodyType::Baby) SetLocalRotation(LocalRotation() - BabyHandAngle);
    else if (state != "Sitting") SetLocalRotation(0);
    else SetLocalRotation(LocalRotation() - (wearer.BodyType() == CharacterBodyType::Child ? 57.2f : 67.8f));
}

// ---- the preview

void ZDEGloves::OnOverSocketEnter(Object* sender, ZDSocket* socket) {
    Wearer wearer = GloveWearer(socket);
    currentCharacter = wearer.character;
    currentMannequin = wearer.mannequin;
    if (wearer) SetScale(socket);  // for the preview, which is a copy
    ZDEClothItem::OnOverSocketEnter(sender, socket);
    if (Ref<ZDSocket> other = OtherGloveSocket(*socket); other && twoHanded && CheckSocket(socket->socketTag.name)) {
        SetScale(other);
        SwapPreviews();
        ZDEClothItem::OnOverSocketEnter(nullptr, other);
        SwapPreviews();
    }
    if (wearer)
        wearer.Sockets().SortShoesAndGloves(nullptr, nullptr, IsLeftGlove(*socket) ? this : nullptr,
                                            IsRightGlove(*socket) ? this : nullptr);
    SetScale(nullptr);
}

void ZDEGloves::OnOverSocketExit(Object* sender, ZDSocket* socket) {
    if (temporaryCloth2) Destroy(&temporaryCloth2->Owner());
    Previews::Show(originalRenderers2);
    ZDEClothItem::OnOverSocketExit(sender, socket);
    temporaryCloth = temporaryCloth2 = nullptr;
    currentCharacter = nullptr;
    GloveWearer(socket).SortShoesAndGloves();
}

void ZDEGloves::SwapPreviews() {
    std::swap(temporaryCloth, temporaryCloth2);
    std::swap(originalRenderers, originalRenderers2);
}

void ZDEGloves::ShowOccupantThatLeft() {
    ZDEClothItem::ShowOccupantThatLeft();
    if (Previews::OccupantHasLeft(originalRenderers2)) Previews::Show(originalRenderers2);
}

// ---- being worn

void ZDEGloves::OnOverSocketRecieve(Object* sender, ZDSocket* socket) {
    ZDEClothItem::OnOverSocketRecieve(sender, socket);
    if (!CheckSocket(socket->socketTag.name)) return;
    EnablePickCollider(true);
    Wearer wearer = GloveWearer(socket);
    Ref<ZDSocket> other = OtherGloveSocket(*socket);
    _isOnLeftHand = IsLeftGlove(*socket);
    if (twoHanded && other && !_isOnLeftHand && !isCopy) return MoveToLeftHand(*socket, *other);

    for (ZDSocket* each : {socket, other.Get()})
        if (each) each->OnDiscardObject.AddOnce(this, &ZDEGloves::Socket_OnDiscardObject);
    SetScale(socket);
    if (wearer.character && wearer.BodyType() == CharacterBodyType::Baby && _isOnLeftHand)
        SetWorldRotation(wearer.character->WorldRotation() + BabyHandAngle);
    if (twoHanded && other && _isOnLeftHand) PutCopyOn(*other);

    SetActive(true);
    if (spriteRenderer) spriteRenderer->color = {1, 1, 1, 1};
    if (!_isOnLeftHand) {
        if (wearer.character)
            wearer.character->OnStateChanged.AddOnce<ZDEGloves, ZDEGloves>(this, &ZDEGloves::OnStateChanged);
        OnStateChanged(GetCurrentPersonState(wearer.character, wearer.mannequin, socket));
    }
    BlockHand(true);
    wearer.SortShoesAndGloves();
    if (socket->IsPlayingSoundThisReceive) PlayPlacementSound();
}

void ZDEGloves::MoveToLeftHand(ZDSocket& right, ZDSocket& left) {
    right.Remove(draggableObject);
    if (!left.Receive(draggableObject, right.IsPlayingSoundThisReceive)) draggableObject->BeginDrop();
}

void ZDEGloves::PutCopyOn(ZDSocket& right) {
    right.DiscardAll();
    ZDDraggableObject& copy = Previews::MakeDouble(*draggableObject, right.Place());
    copy.Owner().Get<ZDEGloves>()->isCopy = true;
    if (!right.Receive(&copy, false)) Destroy(&copy.Owner());
}

void ZDEGloves::OnRemovedFromSocket(Object*, ZDSocket* socket) {
    Ref<ZDSocket> other = OtherGloveSocket(*socket);
    if (!CheckSocket(socket->socketTag.name)) return;
    if (currentCharacter)
        currentCharacter->OnStateChanged.Remove<ZDEGloves, ZDEGloves>(this, &ZDEGloves::OnStateChanged);
    if (twoHanded && !isCopy && !_isOnLeftHand) return;  // on its way to the left hand: it has changed nothing yet
    BlockHand(false);
    SetScale(nullptr);
    Ref<ZDEGloves> partner = twoHanded ? WornIn<ZDEGloves>(other) : nullptr;
    if (isCopy) {
        if (partner) HandOverToOriginal(*other);
        draggableObject->Sprites()->DisableAll();  // it lives to the end of the frame
        Destroy(&Owner());
    } else if (partner && partner->isCopy) {
        other->Remove(partner->draggableObject);
    }
}

// Whichever hand the finger touched, it carries the real glove away.
void ZDEGloves::HandOverToOriginal(ZDSocket& left) {
    Ref<ZDDraggableObject> original = left.FirstChild();
    left.DiscardAll();
    if (!original) return;
    original->SetWorldPosition(WorldPosition());
    draggableObject->SetCurrentSocketParent(nullptr);  // or the finger that lets go of the copy puts it on again,
    draggableObject->socketTags.clear();               // also when it points at a hand
    if (auto fingers = ZDCameraManager::Instance(); fingers && draggableObject->isMoving)
        fingers->SetDraggable(draggableObject.Get(), original, WorldPosition());
}

void ZDEGloves::BlockHand(bool blocked) {
    if (!disableHandSocket || !currentCharacter) return;
    ZDSocket& hand = *(_isOnLeftHand ? currentCharacter->socketData.leftHand : currentCharacter->socketData.rightHand);
    if (blocked) hand.DiscardThings();
    handInIt = hand.KeepFree(blocked);
    hand.maxAcceptedItems = handInIt.shut ? 0 : 2;
}

void ZDEGloves::PlayPlacementSound() {
    if (auto sounds = ZDSoundManager::Instance(); sounds && !_audioController)
        _audioController = sounds->ReserveVoice(soundOnPlacementOnChar, Place());
    if (_audioController) _audioController->Play();
}

void ZDEGloves::Describe(TypeBuilder<ZDEGloves>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEGloves");
    type.Base<ZDEClothItem>();
    type.Field("twoHanded", &ZDEGloves::twoHanded);
    type.Field("disableHandSocket", &ZDEGloves::disableHandSocket);
    type.Field("behindClothing", &ZDEGloves::behindClothing);
    type.Field("soundOnPlacementOnChar", &ZDEGloves::soundOnPlacementOnChar);
    type.Field("isCopy", &ZDEGloves::isCopy);
    type.Method("UpdateColliders", &ZDEGloves::UpdateColliders);
}
template struct Registered<ZDEGloves>;
