#include "game/household/cooking/ZDEStove.h"
#include "engine/animation/Animator.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/cooking/ZDECookingFoodItem.h"
#include "game/household/cooking/ZDEEgg.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"

static void SetHeat(const SceneObject& object, bool on) {
    if (Ref<ZDEEgg> egg = object.Below<ZDEEgg>()) on ? egg->StartCooking() : egg->StopAllCooking();
    if (Ref<ZDECookingFoodItem> food = object.Below<ZDECookingFoodItem>())
        on ? food->StartCooking() : food->CancelCooking();
}

void ZDEStove::Start() {
    if (isOn) ShowState();
    if (!stoveCont) return;
    stoveCont->OnReceivedObject.Add(this, &ZDEStove::HandleStoveReceive);
    stoveCont->OnRemovedObject.Add(this, &ZDEStove::HandleStoveRemove);
}

void ZDEStove::OnPointerDown(Object*, Vec2) {
    isOn = !isOn;
    ShowState();
    if (stoveCont) SetHeat(stoveCont->Owner(), isOn);
}

void ZDEStove::ShowState() {
    Kit::PlayState(Owner().Get<Animator>(), isOn ? animButtonOn : animButtonOff);
    if (stoveAnimation) Kit::PlayState(stoveAnimation->Owner().Get<Animator>(), isOn ? animOnName : animOffName);
}

void ZDEStove::HandleStoveReceive(Object*, ZDDraggableObject* draggable) {
    if (isOn && Kit::SocketOf(*draggable) == stoveCont) SetHeat(draggable->Owner(), true);
}

void ZDEStove::HandleStoveRemove(Object*, ZDDraggableObject* draggable) {
    if (draggable) SetHeat(draggable->Owner(), false);
}

void ZDEStove::Describe(TypeBuilder<ZDEStove>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEStove");
    type.Base<ZDInteractive>();
    type.Field("stoveCont", &ZDEStove::stoveCont);
    type.Field("stoveAnimation", &ZDEStove::stoveAnimation);
    type.Field("animButtonOff", &ZDEStove::animButtonOff);
    type.Field("animButtonOn", &ZDEStove::animButtonOn);
    type.Field("animOnName", &ZDEStove::animOnName);
    type.Field("animOffName", &ZDEStove::animOffName);
    type.Field("isOn", &ZDEStove::isOn);
}
template struct Registered<ZDEStove>;
