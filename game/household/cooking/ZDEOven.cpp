#include "game/household/cooking/ZDEOven.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "game/behaviours/doors/ZDEDoor.h"
#include "game/household/cooking/ZDECookingFoodItem.h"
#include "game/kit/Objects.h"

void ZDEOven::Start() {
    door = doorSceneObject.GetTarget<ZDEDoor>();
    if (!door) return Kit::Enable(Owner().Get<BoxCollider>(), false);
    door->onClosing.Add(this, &ZDEOven::HandleOnClosing);
    door->onOpening.Add(this, &ZDEOven::HandleOnOpening);
    door->isOpen() ? HandleOnOpening(door) : HandleOnClosing(door);
}

void ZDEOven::HandleOnClosing(Object*) {
    Kit::Enable(Owner().Get<BoxCollider>(), false);
    Ref<ZDECookingFoodItem> food = Owner().Below<ZDECookingFoodItem>();
    if (!food) return;
    food->StartCooking();
    ovenWorkingSoundAc.Loop(*this, ovenWorkingSound);
    foodLock = Kit::TapLock(food->Owner());
}

void ZDEOven::HandleOnOpening(Object*) {
    Kit::Enable(Owner().Get<BoxCollider>());
    if (Ref<ZDECookingFoodItem> food = Owner().Below<ZDECookingFoodItem>()) food->CancelCooking();
    ovenWorkingSoundAc.Stop();
    foodLock = {};
}

void ZDEOven::Describe(TypeBuilder<ZDEOven>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEOven");
    type.Base<ZDBehaviour>();
    type.Field("doorSceneObject", &ZDEOven::doorSceneObject);
    type.Field("ovenWorkingSound", &ZDEOven::ovenWorkingSound);
}
template struct Registered<ZDEOven>;
