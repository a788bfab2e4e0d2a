#include "game/household/museum/ZDECookHam.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/household/fire/ZDEFire.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/household/museum/ZDEChoppingWood.h"
#include "game/household/museum/ZDEMuseumMakeFire.h"
#include "game/kit/Effects.h"

void ZDECookHam::Start() {
    if (!firePlace || !hamPlace) return;
    firePlace->OnReceivedObject.Add(this, &ZDECookHam::FirePlaceReiceve);
    hamPlace->OnReceivedObject.Add(this, &ZDECookHam::HamPlaceReiceve);
    hamPlace->OnRemovedObject.Add(this, &ZDECookHam::HamPlaceRemoved);
    if (FillFromCildren(fire)) Burn();
}

bool ZDECookHam::IsBurning() const {
    Ref<ZDEFire> here = Owner().Below<ZDEFire>();
    return here && here->fireHealth > here->extinguishSpeed;  // a fire that was sprayed out keeps a last rest
}

bool ZDECookHam::Keeps(const SceneObject& flames) {
    Ref<ZDECookHam> roast = flames.Above<ZDECookHam>();
    return roast && roast->IsBurning();
}

void ZDECookHam::FirePlaceReiceve(Object*, ZDDraggableObject* draggable) {
    if (!firePlace->Owner().Below<ZDEMuseumMakeFire>() && !IsBurning()) return;
    // What already burns goes on, and a plank that comes to it keeps its own.
    const bool isThere = fire && fire->Place().Parent() == &firePlace->Place();
    if (!isThere) FillFromCildren(fire);
    if (Ref<ZDEMuseumMakeFire> maker = draggable->Owner().Get<ZDEMuseumMakeFire>()) {
        maker->hasBeenDestroyed = true;
        if (!isThere) plank = &maker->Owner();  // which gets it back
    }
    if (fire) Burn();
    if (!draggable->Owner().Get<ZDEChoppingWood>()) draggable->DestroyMe();
}

void ZDECookHam::Burn() {
    fire->Place().SetParent(&firePlace->Place(), Keep::Local);
    fire->Place().SetPosition({});
    fire->FireUp();
    Kit::SortEffects(&fire->Owner(), IRequireOrderAndLayerUpdate::SortingLayerIdentifier(SpriteLayer::S_INTERACTIVE),
                     firePlace->SortingOrder());
    if (hamPlace->Count() > 0) StartRoutine(CookHam(hamPlace->FirstChild()));
    CancelCalls(&ZDECookHam::KillFire);
    CallLater(&ZDECookHam::KillFire, 15);
}

void ZDECookHam::HamPlaceReiceve(Object*, ZDDraggableObject* draggable) {
    if (IsBurning()) StartRoutine(CookHam(draggable));
}

void ZDECookHam::HamPlaceRemoved(Object*, ZDDraggableObject*) { StopRoutines(); }

Routine ZDECookHam::CookHam(Ref<ZDDraggableObject> ham) {
    co_await Seconds(1.5f);
    if (Ref<ZDEFoodItem> food = ham ? ham->Owner().Get<ZDEFoodItem>() : nullptr) food->CookFood(false);
}

void ZDECookHam::KillFire() {
    if (!FillFromCildren(fire)) return;  // a new plank has taken it already
    // A save forgets a plank that lies in another room.
    Ref<ZDEMuseumMakeFire> maker =
        plank ? plank->Get<ZDEMuseumMakeFire>() : ZDUtilities::FindComponent<ZDEMuseumMakeFire>();
    fire->fireHealth = 0;
    fire->PutOut();
    if (!maker) return;
    if (maker->Owner().Below<ZDEFire>(Inactive::Include)) return Destroy(&fire->Owner());  // was made anew meanwhile
    maker->fire = fire;
    maker->isOn = false;
    maker->FetchFire();
}

void ZDECookHam::Describe(TypeBuilder<ZDECookHam>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECookHam");
    type.Base<ZDBehaviour>();
    type.Field("firePlace", &ZDECookHam::firePlace);
    type.Field("hamPlace", &ZDECookHam::hamPlace);
    type.Field("plank", &ZDECookHam::plank);
    type.Field("fire", &ZDECookHam::fire);
    type.Method("KillFire", &ZDECookHam::KillFire);
}
template struct Registered<ZDECookHam>;
