#include "game/characters/wearables/ZDEClothItem.h"
#include <algorithm>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/physics/Collider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/behaviours/piles/ZDEStackable.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/wearables/Wearer.h"
#include "game/characters/wearables/ZDEClothing.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/utilities/ZDUtilities.h"

void ZDEClothItem::Wake() {
    ZDInteractive::Wake();
    Fill(draggableObject);
    Fill(cloth);
    Stackable();
    spriteRenderer = draggableObject->Sprites()->MainSprite();
    if (!spriteRenderer) Log::Error("Sprites.mainSprite not found on " + Owner().name + "!", this);
    RefitColliders(false);
    draggableObject->socketIgnoreInterogations.Add(this, &ZDEClothItem::ShouldIgnoreSocket);
    draggableObject->OnPointerHold.Add(this, &ZDEClothItem::WatchPreview);
    draggableObject->OnPointerUp.Add(this, &ZDEClothItem::WatchPreview);
    draggableObject->OnOverSocketRecieve.Add(this, &ZDEClothItem::ChangePlace);
    draggableObject->OnRemovedFromSocket.Add(this, &ZDEClothItem::ChangePlace);
}

void ZDEClothItem::OnEnabled() { SetFullOpaque(); }

bool ZDEClothItem::CheckSocket(std::string_view socketPath) const {
    switch (type) {
    case ClothType::CLOTH: return socketPath == "Default\\CharOutfit";
    case ClothType::WIG: return socketPath == "Default\\CharWig";
    case ClothType::HAT: return socketPath == "Default\\CharHat";
    case ClothType::NECK: return socketPath == "Default\\CharNeck";
    case ClothType::MASK: return socketPath == "Default\\CharMask";
    case ClothType::GLOVE: return socketPath == "Default\\CharGloveLeft" || socketPath == "Default\\CharGloveRight";
    case ClothType::GLASSES: return socketPath == "Default\\CharGlasses";
    default: return false;
    }
}

// Only what lies about piles up: nothing that is worn, hangs on a hook or is in a drum.
void ZDEClothItem::ChangePlace(Object*, ZDSocket*) {
    if (Stackable()) stackable->canStack = !draggableObject->HaveASocketParent();
}

bool ZDEClothItem::ShouldIgnoreSocket(ZDSocket*) { return Stackable() && !stackable->stack.empty(); }

// ---- the preview

void ZDEClothItem::OnOverSocketEnter(Object*, ZDSocket* socket) {
    if (!CheckSocket(socket->socketTag.name) && !overrideSocketTagCheck) return;
    Ref<ZDECharacterController> character = Wearer(socket).character;
    TurnPaleOver(socket);
    bool wearsHat = character && character->socketData.hat && character->socketData.hat->Count() > 0;
    if (!wearsHat || type != ClothType::WIG) GeneratePreview(socket);
    socket->RemoveNulls();
    originalRenderers = Previews::HideOccupant(*socket);
}

void ZDEClothItem::TurnPaleOver(ZDSocket* socket) {
    previewSocket = socket;
    StartFadeOut();
}

void ZDEClothItem::GeneratePreview(ZDSocket* socket) {
    ZDDraggableObject& preview = Previews::Make(*draggableObject, socket->Place());
    temporaryCloth = preview.Owner().Get<ZDEClothItem>();
    ZDUtilities::SocketTagTransform(socket, &preview, true);
    if (cloth && !socket->socketTag.IsEqual(DefaultSocketTags::CharOutfit)) {
        if (temporaryCloth->spriteRenderer) temporaryCloth->spriteRenderer->SetEnabled(true);
        temporaryCloth->cloth->HideAll();
    }
    temporaryCloth->StartFadeIn();
}

void ZDEClothItem::ActAsPreview(ZDSocket*, bool) {}

void ZDEClothItem::OnOverSocketExit(Object*, ZDSocket* socket) {
    ClearSocketOfPreviews(socket);
    if (temporaryCloth) Destroy(&temporaryCloth->Owner());
    StartFadeIn();
    ActivateOriginalRenderers();
}

void ZDEClothItem::ClearSocketOfPreviews(ZDSocket* socket) {
    for (Transform* child : socket->Place().Children())
        if (Previews::IsPreview(child->Owner())) Destroy(&child->Owner());
}

void ZDEClothItem::ActivateOriginalRenderers() {
    for (const Ref<SpriteRenderer>& renderer : originalRenderers)
        if (renderer) renderer->color.a = 1;
    Previews::Show(originalRenderers);
}

// Two endings that no hook reports: the socket was destroyed, or what the preview hides was taken away.
void ZDEClothItem::WatchPreview(Object*, Vec2) {
    if (isPale && draggableObject->DoNotHaveASocketParent()) StartFadeIn();
    ShowOccupantThatLeft();
}

void ZDEClothItem::ShowOccupantThatLeft() {
    if (Previews::OccupantHasLeft(originalRenderers)) ActivateOriginalRenderers();
}

// Hidden or destroyed in the finger, it leaves no preview behind.
void ZDEClothItem::OnDisabled() {
    if (isPale && previewSocket) OnOverSocketExit(this, previewSocket);
}

void ZDEClothItem::OnPointerUp(Object*, Vec2) {
    if (temporaryCloth) DestroyNow(&temporaryCloth->Owner());
    ActivateOriginalRenderers();
}

void ZDEClothItem::OnPointerDown(Object*, Vec2) {
    currentCharacter = nullptr;
    draggableObject->Physics()->UpdateDragCollider();
}

// ---- being worn

void ZDEClothItem::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    ClearSocketOfPreviews(socket);
    if (!CheckSocket(socket->socketTag.name)) {
        currentCharacter = nullptr;
        return;
    }
    ActivateOriginalRenderers();
    draggableObject->Physics()->UpdateDragColliderHeight();
    BecomeOpaqueAtDepthZero();
    Wearer wearer(socket);
    currentCharacter = wearer.character;
    currentMannequin = wearer.mannequin;
    EnableColliders(false);
    socket->OnRemovedObject.AddOnce(this, &ZDEClothItem::RemovedFromSocket);
}

void ZDEClothItem::BecomeOpaqueAtDepthZero() {
    StopRoutines();
    isPale = false;
    SetFullOpaque();
    SetLocalPositionZ(0);
}

void ZDEClothItem::OnRemovedFromSocket(Object*, ZDSocket* socket) { ClearSocketOfPreviews(socket); }

void ZDEClothItem::RemovedFromSocket(Object* sender, ZDDraggableObject* draggable) {
    Ref<ZDSocket> socket = As<ZDSocket>(sender);
    if (!socket || draggable != draggableObject) return;
    socket->OnRemovedObject.Remove(this, &ZDEClothItem::RemovedFromSocket);
    RefitColliders();
    EnableColliders(true);
    draggable->dropSoundVolume = 1;
    if (!currentCharacter || draggable->isMoving) return;
    FallClearOfWearer();
    currentCharacter = nullptr;
}

// What the game takes off lands at the wearer's feet, not on a shelf behind its head.
void ZDEClothItem::FallClearOfWearer() {
    Ref<ZDDraggableObject> wearer = currentCharacter->DraggableObject();
    Box body = wearer->Physics()->DraggableCollider()->Bounds().Joined(wearer->Physics()->SupportCollider()->Bounds());
    draggableObject->IgnoreHeightInterval(body.Max().y, body.Min().y - 0.01f, wearer);
}

// ---- fades

void ZDEClothItem::StartFadeOut() {
    isPale = true;
    StopRoutines();
    StartRoutine(YFadeOut());
}

void ZDEClothItem::StartFadeIn() {
    isPale = false;
    StopRoutines();
    if (Owner().IsActiveInHierarchy()) StartRoutine(YFadeIn());  // else it is opaque when shown again
}

Routine ZDEClothItem::YFadeOut() { return FadeTo(Previews::HeldAlpha); }
Routine ZDEClothItem::YFadeIn() { return FadeTo(1); }

Routine ZDEClothItem::FadeTo(float alpha) { return Previews::Fade(*this, Previews::AllRenderers(Owner()), alpha, 8); }

void ZDEClothItem::SetFullOpaque() {
    for (const Ref<SpriteRenderer>& renderer : Previews::AllRenderers(Owner())) renderer->color.a = 1;
}

// ---- its parts

Ref<ZDEStackable> ZDEClothItem::Stackable() {
    if (!stackable && Fill(stackable)) {
        stackable->stackHeightOffset = 0.3f;  // half of what is folded is seen below the next one
        stackable->stackLimit = 5;
    }
    return stackable;
}

void ZDEClothItem::SetDraggableObject(ZDDraggableObject* draggable) { draggableObject = draggable; }
void ZDEClothItem::SetSpriteRenderer(SpriteRenderer* renderer) { spriteRenderer = renderer; }

void ZDEClothItem::RefitColliders(bool width) {
    draggableObject->Physics()->UpdateDragCollider(width, true);
    const Ref<Sprite> picture = spriteRenderer ? spriteRenderer->sprite : nullptr;
    const float abovePivot = picture ? std::max(picture->Corners()[0].y, 0.f) : 0;  // a crown lies on its rim
    draggableObject->Physics()->UpdateSupportCollider(-abovePivot);
}

void ZDEClothItem::EnablePickCollider(bool on) { draggableObject->Physics()->DraggableCollider()->SetEnabled(on); }

void ZDEClothItem::EnableColliders(bool on) {
    EnablePickCollider(on);
    draggableObject->Physics()->SupportCollider()->SetEnabled(on);
}

bool ZDEClothItem::IsIn(std::string_view socketPath) const {
    Ref<ZDSocket> socket = draggableObject->CurrentSocketParent();
    return socket && socket->socketTag.name == socketPath;
}

// Only where a designer has given the socket's object the name of its type.
void ZDEClothItem::RefitInSocketNamed(std::string_view socketPath) {
    Ref<ZDSocket> holder = draggableObject->HoldingSocket();
    if (!holder || holder->Owner().name != socketPath) return;
    if (spriteRenderer) spriteRenderer->Owner().SetActive(true);
    RefitColliders(false);
}

Ref<Sprite> ZDEClothItem::Looks::For(BaseClothState state) const {
    return state == BaseClothState::FOLDED ? folded : state == BaseClothState::HANGED ? hanged : normal;
}

void ZDEClothItem::Looks::Describe(TypeBuilder<Looks>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEHat+HatState");
    type.Field("normal", &Looks::normal);
    type.Field("folded", &Looks::folded);
    type.Field("hanged", &Looks::hanged);
}
template struct Registered<ZDEClothItem::Looks>;

void Describe(TypeBuilder<ZDEClothItem::ClothType>& type) {
    using enum ZDEClothItem::ClothType;
    type.Name("Game", "Zandrel.Extensions.ZDEClothItem+ClothType");
    type.Choice("NONE", NONE);
    type.Choice("SHOE", SHOE);
    type.Choice("CLOTH", CLOTH);
    type.Choice("WIG", WIG);
    type.Choice("HAT", HAT);
    type.Choice("NECK", NECK);
    type.Choice("MASK", MASK);
    type.Choice("GLOVE", GLOVE);
    type.Choice("GLASSES", GLASSES);
    type.Choice("ACCESORY", ACCESORY);
}
template struct Registered<ZDEClothItem::ClothType>;

void Describe(TypeBuilder<ZDEClothItem::BaseClothState>& type) {
    using enum ZDEClothItem::BaseClothState;
    type.Name("Game", "Zandrel.Extensions.ZDEClothItem+BaseClothState");
    type.Choice("NORMAL", NORMAL);
    type.Choice("FOLDED", FOLDED);
    type.Choice("HANGED", HANGED);
}
template struct Registered<ZDEClothItem::BaseClothState>;

void ZDEClothItem::Describe(TypeBuilder<ZDEClothItem>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEClothItem");
    type.Base<ZDInteractive>();
    type.Field("type", &ZDEClothItem::type);
    type.Field("dragState", &ZDEClothItem::dragState);
    type.Field("overrideSocketTagCheck", &ZDEClothItem::overrideSocketTagCheck);
    type.Method("ActAsPreview", &ZDEClothItem::ActAsPreview);
    type.Method("StartFadeOut", &ZDEClothItem::StartFadeOut);
    type.Method("StartFadeIn", &ZDEClothItem::StartFadeIn);
    type.Method("SetFullOpaque", &ZDEClothItem::SetFullOpaque);
}
template struct Registered<ZDEClothItem>;
