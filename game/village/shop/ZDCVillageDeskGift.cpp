#include "game/village/shop/ZDCVillageDeskGift.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/behaviours/piles/ZDEStackable.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/core/spawners/ZDConstantSpawner.h"
#include "game/household/drinks/ZDEBowl.h"
#include "game/household/drinks/ZDECup.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

static const ContentName<ZDCVillageDeskGift> GiftBox("giftBox", NameOf::PartOfObject),
    GiftAnimal("animal", ZDEDataHolder::Holds);

static bool IsGiftBox(const ZDDraggableObject& thing) { return thing.Owner().name.find(GiftBox) != std::string::npos; }

void ZDCVillageDeskGift::Start() {
    if (!socket || !FillFromCildren(spawner)) return;
    Kit::OnTap(this, &ZDCVillageDeskGift::HandlePointerDown);
    spawner->OnDraggableSpawned.Add(this, &ZDCVillageDeskGift::HandleDraggableSpawned);
    socket->draggableIgnoreInterogations.Add(this, &ZDCVillageDeskGift::HandleIgnoreInterogations);
    socket->CanReceive.Add(this, &ZDCVillageDeskGift::Accepts);  // for what falls onto the desk
}

bool ZDCVillageDeskGift::HandleIgnoreInterogations(ZDDraggableObject* thing, Vec2) {
    const SceneObject& object = thing->Owner();
    if (Kit::NameContains(object.name, GiftBox) || object.Get<ZDECup>() || object.Get<ZDEBowl>() ||
        object.Get<ZDEStackable>())
        return false;
    return object.Below<ZDClickSpawner>() || object.Below<ZDConstantSpawner>() || object.Below<ZDSocket>() ||
           ZDEDataHolder::IsNamed(thing, GiftAnimal);
}

// In the middle of the desk, or else beside it, where it was put while something else lay there.
Ref<ZDDraggableObject> ZDCVillageDeskGift::NextGift() {
    if (Ref<ZDDraggableObject> first = socket->Owner().Below<ZDDraggableObject>()) return first;
    const Transform* desk = socket->Place().Parent();
    if (!desk) return nullptr;
    for (Transform* child : desk->Children()) {
        Ref<ZDDraggableObject> thing = child->Owner().Get<ZDDraggableObject>();
        if (thing && Accepts(socket, thing) && !IsGiftBox(*thing)) return thing;
    }
    return nullptr;
}

void ZDCVillageDeskGift::HandlePointerDown(Object*, Vec2) {
    draggable = NextGift();
    if (!draggable || IsGiftBox(*draggable)) return;
    Kit::PlaySoundAt(*this, sound);
    socket->Discard(draggable);
    spawner->GenerateNewItem();
}

void ZDCVillageDeskGift::HandleDraggableSpawned(Object*, ZDDraggableObject* box) {
    Ref<ZDDraggableObject> gift = std::exchange(draggable, nullptr);
    if (!Kit::MoveToSocket(gift, box->Owner().Below<ZDSocket>())) return;  // then it falls beside the box
    gift->StopFalling();
    gift->SetLocalPosition({0, 100});  // out of sight
    for (Transform* part : box->Sprites()->Place().Children())
        Kit::RestartEffect(part->Owner().Get<ZDEInstantiateParticleSystem>());
}

void ZDCVillageDeskGift::Describe(TypeBuilder<ZDCVillageDeskGift>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageDeskGift");
    type.Base<ZDBehaviour>();
    type.Field("socket", &ZDCVillageDeskGift::socket);
    type.Field("sound", &ZDCVillageDeskGift::sound);
}
template struct Registered<ZDCVillageDeskGift>;
