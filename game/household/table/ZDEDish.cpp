#include "game/household/table/ZDEDish.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDEDish::Start() {
    if (cap) {
        cap->OnReceivedObject.Add(this, &ZDEDish::Cap_OnReceivedObject);
        cap->OnRemovedObject.Add(this, &ZDEDish::Cap_OnRemovedObject);
        cap->OnDiscardObject.Add(this, &ZDEDish::Cap_OnRemovedObject);
        if (!cap->DraggablesList().empty()) Cap_OnReceivedObject(cap, cap->DraggablesList().front());
    }
    if (food && particle) food->OnReceivedObject.Add(this, &ZDEDish::Food_OnReceivedObject);
}

void ZDEDish::Cap_OnReceivedObject(Object*, ZDDraggableObject*) {
    if (food) food->SetCollider(false);
}

void ZDEDish::Cap_OnRemovedObject(Object*, ZDDraggableObject*) {
    if (food) food->SetCollider(true);
}

void ZDEDish::Food_OnReceivedObject(Object*, ZDDraggableObject* draggable) {
    if (!particle) return;
    if (Ref<ZDEFoodItem> item = draggable ? draggable->Owner().Get<ZDEFoodItem>() : nullptr)
        Kit::TintEffects(&particle->Owner(), item->eatParticleColor);
    Kit::RestartEffect(particle);
}

void ZDEDish::Describe(TypeBuilder<ZDEDish>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEDish");
    type.Base<ZDBehaviour>();
    type.Field("cap", &ZDEDish::cap);
    type.Field("food", &ZDEDish::food);
    type.Field("particle", &ZDEDish::particle);
}
template struct Registered<ZDEDish>;
