#include "game/village/square/ZDCIceCreamMachine.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/resting/RollingAside.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/household/food/ZDEIcecreamHandler.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Sounds.h"

static bool IsEmptyAndWhole(const ZDEIcecreamHandler& cone) {
    auto isOn = [](const ZDEFoodItem* ice) { return ice && ice->IsEnabled(); };
    return cone.coneFoodItem && cone.coneFoodItem->currentState == 1 && !isOn(cone.scoopsIcecreamFoodItem) &&
           !isOn(cone.spritesIcecreamFoodItem);
}

void ZDCIceCreamMachine::Start() {
    if (chocoSocket) chocoSocket->OnReceivedObject.Add(this, &ZDCIceCreamMachine::HandleChocoReceivedObject);
    if (vanillaSocket) vanillaSocket->OnReceivedObject.Add(this, &ZDCIceCreamMachine::HandleVanillaReceivedObject);
    // It may have been saved while it poured.
    Kit::FlipBook(chocoFillingAnimation).HideAll();
    Kit::FlipBook(vanillaFillingAnimation).HideAll();
}

void ZDCIceCreamMachine::HandleChocoReceivedObject(Object*, ZDDraggableObject* draggable) {
    Pour(*chocoSocket, chocoFillingAnimation, *draggable);
}

void ZDCIceCreamMachine::HandleVanillaReceivedObject(Object*, ZDDraggableObject* draggable) {
    Pour(*vanillaSocket, vanillaFillingAnimation, *draggable);
}

void ZDCIceCreamMachine::Pour(ZDSocket& nozzle, Transform* animation, ZDDraggableObject& thing) {
    Ref<ZDEIcecreamHandler> cone = thing.Owner().Get<ZDEIcecreamHandler>();
    if (cone && animation && IsEmptyAndWhole(*cone)) {
        StartRoutine(FillingAnimation(animation, cone));
        Kit::PlaySoundAt(*this, pouringSound);
        RollingAside::MakeRoomFor(thing, true);
    } else if (!nozzle.isRestoring) {  // an ice cream that was left here is found here again
        nozzle.DiscardAll();
    }
}

Routine ZDCIceCreamMachine::FillingAnimation(Ref<Transform> parentAnimation, Ref<ZDEIcecreamHandler> cone) {
    Kit::FlipBook frames(parentAnimation);
    co_await frames.Play(*this, 0, 2, 0.2f);
    frames.HideAll();
    Ref<SpriteRenderer> flavour = parentAnimation->Owner().Below<SpriteRenderer>(Inactive::Include);
    if (cone && flavour && cone->Owner().IsActive()) cone->FillIcecream(flavour->color);
}

void ZDCIceCreamMachine::Describe(TypeBuilder<ZDCIceCreamMachine>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCIceCreamMachine");
    type.Base<ZDBehaviour>();
    type.Field("chocoSocket", &ZDCIceCreamMachine::chocoSocket);
    type.Field("vanillaSocket", &ZDCIceCreamMachine::vanillaSocket);
    type.Field("chocoFillingAnimation", &ZDCIceCreamMachine::chocoFillingAnimation);
    type.Field("vanillaFillingAnimation", &ZDCIceCreamMachine::vanillaFillingAnimation);
    type.Field("pouringSound", &ZDCIceCreamMachine::pouringSound);
}
template struct Registered<ZDCIceCreamMachine>;
