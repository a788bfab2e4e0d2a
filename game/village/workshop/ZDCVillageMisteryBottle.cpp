#include "game/village/workshop/ZDCVillageMisteryBottle.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/face/ZDEEmotions.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

static const ContentName<ZDCVillageMisteryBottle> CureBottle("Cure", ZDEDataHolder::Holds);

constexpr int RestingFace = 2;

// A cure on its way to somebody else neither heals nor is used up.
bool ZDCVillageMisteryBottle::IsHeldCure(const ZDDraggableObject* thing, const Component& patient) {
    return ZDEDataHolder::IsNamed(thing, CureBottle) && curing.IsEnough(*thing, patient);
}

// The hat's socket counts too, because a hat or a mask that covers the hair switches the wig's socket off.
static std::vector<Ref<ZDSocket>> HeadSocketsOf(const ZDECharacterController& doll) {
    return {doll.socketData.wig, doll.socketData.hat};
}

void ZDCVillageMisteryBottle::Start() {
    characters.clear();
    if (!misteryBottleDraggable) return;
    misteryBottleDataholder = misteryBottleDraggable->Owner().Get<ZDEDataHolder>();
    if (!misteryBottleDataholder) return;
    misteryBottleDraggable->OnOverSocketHold.Add(this, &ZDCVillageMisteryBottle::MisteryBottle_OnOverSocketHold);
    misteryBottleDraggable->OnDestroyEvent.Add(this, &ZDCVillageMisteryBottle::HandleThrownAway);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDCVillageMisteryBottle::ZDSharing_OnBeforeSave);
    if (cureSocket)
        cureSocket->OnDraggableHoldOverMe.Add(this, &ZDCVillageMisteryBottle::CureSocket_OnDraggableHoldOverMe);
}

Ref<SceneObject>& ZDCVillageMisteryBottle::HiddenDoll() {
    std::vector<Ref<SceneObject>>& objects = misteryBottleDataholder->sceneObjectsArray;
    return objects.empty() ? objects.emplace_back() : objects.front();
}

// ---- the spells

void ZDCVillageMisteryBottle::MisteryBottle_OnOverSocketHold(Object*, ZDSocket* socket) {
    Ref<ZDECharacterController> doll = Kit::OwnerOf<ZDECharacterController>(socket);
    if (!doll || !Kit::Contains(HeadSocketsOf(*doll), Ref<ZDSocket>(socket)) || Kit::Contains(characters, doll)) return;
    if (HiddenDoll()) return;  // it is an animal now, and has room for one doll only
    if (!lingering.IsEnough(*misteryBottleDraggable, *doll)) return;

    // A doll on the shelf has no place in a room to come back to, so it can only be dyed.
    int spells = Kit::Count(colors) + (doll->IsInMenu() ? 0 : Kit::Count(animals));
    if (spells == 0) return;
    characters.push_back(doll);
    doll->OnBecameInvisible.Add(this, &ZDCVillageMisteryBottle::CCharacter_OnBecameInvisible);
    doll->onManualAddToMenu.Add(this, &ZDCVillageMisteryBottle::CCharacter_onManualAddToMenu);
    ShowSpell(*socket);

    int spell = Chance().Below(0, spells);
    if (!Kit::Has(colors, spell)) return TurnIntoAnimal(*doll, spell - Kit::Count(colors));
    doll->ChangeSkinColor(Kit::At(colors, spell));
    for (const Ref<ZDSocket>& head : HeadSocketsOf(*doll))
        if (head) head->OnDraggableHoldOverMe.Add(this, &ZDCVillageMisteryBottle::Socket_OnDraggableHoldOverMe);
}

void ZDCVillageMisteryBottle::TurnIntoAnimal(ZDECharacterController& doll, int animal) {
    HiddenDoll() = &doll.Owner();
    ShowAnimal(animal);
    // It falls where the doll was: on the middle of the chair, not past its edge.
    Vec2 bottle = misteryBottleDraggable->WorldPosition();
    misteryBottleDraggable->SetWorldPosition({doll.WorldPosition().x, bottle.y});
    for (ZDDraggableObject* each : {misteryBottleDraggable.Get(), doll.DraggableObject().Get()})
        ZDCameraManager::Instance()->DropDraggable(each);
    doll.HideCharacter();
}

void ZDCVillageMisteryBottle::ShowAnimal(int animal) {
    misteryBottleDraggable->Owner().tag = animal < 0 ? "Untagged" : "Animals";
    Kit::Show(misteryBottleSprite, animal < 0);
    for (int i = 0; i < Kit::Count(animals); ++i) Kit::Show(Kit::At(animals, i), i == animal);
    misteryBottleDraggable->Physics()->UpdateDragCollider();
    misteryBottleDraggable->Physics()->UpdateSupportCollider();
}

void ZDCVillageMisteryBottle::ShowSpell(const Component& place) {
    Kit::SpawnEffect(spellEffect, place.Place().WorldPosition(), 2);
    Kit::PlaySound(spellSound);
}

// ---- undoing them

void ZDCVillageMisteryBottle::Socket_OnDraggableHoldOverMe(Object* sender, ZDDraggableObject* draggable, Vec2) {
    Ref<ZDSocket> head = As<ZDSocket>(sender);
    if (!IsHeldCure(draggable, *head)) return;
    ShowSpell(*head);
    ResetCharacter(Kit::OwnerOf<ZDECharacterController>(head));
}

void ZDCVillageMisteryBottle::CureSocket_OnDraggableHoldOverMe(Object*, ZDDraggableObject* draggable, Vec2) {
    if (!IsHeldCure(draggable, *cureSocket) || !HiddenDoll()) return;
    Ref<ZDDraggableObject> cure = draggable;
    ShowSpell(*cureSocket);
    HiddenDoll()->Place().SetWorldPosition({cureSocket->WorldPosition(), HiddenDoll()->Place().WorldPosition().z});
    BringDollBack();
    misteryBottleDraggable->DestroyMe();  // its supply hands it out again
    if (cure) cure->DestroyMe();
}

void ZDCVillageMisteryBottle::BringDollBack() {
    Ref<SceneObject> hidden = std::exchange(HiddenDoll(), nullptr);
    ShowAnimal(-1);
    Ref<ZDECharacterController> doll = hidden ? hidden->Get<ZDECharacterController>() : nullptr;
    if (!doll) return;
    doll->ShowCharacter();
    doll->DraggableObject()->BeginDrop();
    ResetCharacter(doll);
}

void ZDCVillageMisteryBottle::ResetCharacter(ZDECharacterController* character) {
    if (!character) return;
    std::erase(characters, Ref<ZDECharacterController>(character));
    character->OnBecameInvisible.Remove(this, &ZDCVillageMisteryBottle::CCharacter_OnBecameInvisible);
    character->onManualAddToMenu.Remove(this, &ZDCVillageMisteryBottle::CCharacter_onManualAddToMenu);
    for (const Ref<ZDSocket>& head : HeadSocketsOf(*character))
        if (head) head->OnDraggableHoldOverMe.Remove(this, &ZDCVillageMisteryBottle::Socket_OnDraggableHoldOverMe);

    character->ChangeBackHairColor();
    character->ChangeSkinColorBack();
    if (Ref<ZDEEmotions> face = character->Owner().Below<ZDEEmotions>(Inactive::Include)) {
        face->UpdateFace(RestingFace);
        face->ChangeNoseSpriteBack();
    }
}

void ZDCVillageMisteryBottle::CCharacter_OnBecameInvisible(Object* sender) {
    ResetCharacter(As<ZDECharacterController>(sender));
}
void ZDCVillageMisteryBottle::CCharacter_onManualAddToMenu(Object* sender) {
    ResetCharacter(As<ZDECharacterController>(sender));
}

void ZDCVillageMisteryBottle::HandleThrownAway(Object*) {
    if (HiddenDoll()) BringDollBack();
}

void ZDCVillageMisteryBottle::ZDSharing_OnBeforeSave() {
    for (const Ref<ZDECharacterController>& doll : std::exchange(characters, {})) ResetCharacter(doll);
    if (HiddenDoll()) BringDollBack();
}

void ZDCVillageMisteryBottle::Describe(TypeBuilder<ZDCVillageMisteryBottle>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCVillageMisteryBottle");
    type.Base<Component>();
    type.Field("cureSocket", &ZDCVillageMisteryBottle::cureSocket);
    type.Field("misteryBottleDraggable", &ZDCVillageMisteryBottle::misteryBottleDraggable);
    type.Field("misteryBottleSprite", &ZDCVillageMisteryBottle::misteryBottleSprite);
    type.Field("misteryBottleDataholder", &ZDCVillageMisteryBottle::misteryBottleDataholder);
    type.Field("characters", &ZDCVillageMisteryBottle::characters);
    type.Field("colors", &ZDCVillageMisteryBottle::colors);
    type.Field("animals", &ZDCVillageMisteryBottle::animals);
    type.Field("spellEffect", &ZDCVillageMisteryBottle::spellEffect);
    type.Field("spellSound", &ZDCVillageMisteryBottle::spellSound);
}
template struct Registered<ZDCVillageMisteryBottle>;
