#include "game/village/workshop/ZDCVillageTailorFire.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"

void ZDCVillageTailorFire::Start() {
    Kit::Hide(fireSprite);  // it may have been saved burning
    socket = Owner().Get<ZDSocket>();
    if (socket) socket->OnReceivedObject.Add(this, &ZDCVillageTailorFire::HandleReceived);
}

void ZDCVillageTailorFire::HandleReceived(Object*, ZDDraggableObject*) {
    if (!socket->isRestoring) StartRoutine(YFlare());
}

Routine ZDCVillageTailorFire::YFlare() {
    Kit::Show(fireSprite);
    co_await Seconds(3);
    Kit::Hide(fireSprite);
}

void ZDCVillageTailorFire::Describe(TypeBuilder<ZDCVillageTailorFire>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCVillageTailorFire");
    type.Base<Component>();
    type.Field("socket", &ZDCVillageTailorFire::socket);
    type.Field("fireSprite", &ZDCVillageTailorFire::fireSprite);
}
template struct Registered<ZDCVillageTailorFire>;
