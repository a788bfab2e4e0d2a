#include "game/village/shop/ZDCVillageSlidingDoor.h"
#include <utility>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

void ZDCVillageSlidingDoor::Start() {
    Kit::OnTap(this, &ZDCVillageSlidingDoor::HandleOnPointerDown);
    if (!Fill(socket)) return;
    socket->OnDraggableEnterOverMe.Add(this, &ZDCVillageSlidingDoor::HandleEnter);
    socket->OnDraggableExitOverMe.Add(this, &ZDCVillageSlidingDoor::HandleExit);
}

void ZDCVillageSlidingDoor::HandleOnPointerDown(Object*, Vec2) {
    if (std::exchange(isOpen, true)) return;
    canBeClosed = false;
    OpenDoor();
}

void ZDCVillageSlidingDoor::HandleEnter(Object*, ZDDraggableObject*, Vec2) {
    if (std::exchange(isOpen, true)) StopRoutines();
    else OpenDoor();
}

void ZDCVillageSlidingDoor::HandleExit(Object*, ZDDraggableObject*, Vec2) {
    if (isOpen && canBeClosed) BeginToClose();
}

void ZDCVillageSlidingDoor::OpenDoor() {
    StopRoutines();
    Kit::Show(goToButton);
    Slide(-1.08f, 2.64f, &ZDCVillageSlidingDoor::BeginToClose);
}

void ZDCVillageSlidingDoor::BeginToClose() {
    canBeClosed = true;
    StopRoutines();  // only the last wait counts
    if (!socket || socket->GetSensedObjects().empty()) StartRoutine(CloseDoor());
}

Routine ZDCVillageSlidingDoor::CloseDoor() {
    co_await Seconds(4);
    Kit::Hide(goToButton);
    isOpen = false;  // who comes now has it opened again
    Slide(0.118f, 1.45f, &ZDCVillageSlidingDoor::IsItClosed);
}

void ZDCVillageSlidingDoor::Slide(float leftX, float rightX, void (ZDCVillageSlidingDoor::*then)()) {
    Kit::PlaySoundAt(*this, sound);
    Tweens::Stop(leftDoor);
    Tweens::Stop(rightDoor);
    Tweens::Start(leftDoor,
                  {.to = OnlyX(leftX), .speed = 5, .ease = Ease::OutSine, .local = true, .then = {this, then}});
    Tweens::Start(rightDoor, {.to = OnlyX(rightX), .speed = 5, .ease = Ease::OutSine, .local = true});
}

void ZDCVillageSlidingDoor::Describe(TypeBuilder<ZDCVillageSlidingDoor>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageSlidingDoor");
    type.Base<ZDBehaviour>();
    type.Field("leftDoor", &ZDCVillageSlidingDoor::leftDoor);
    type.Field("rightDoor", &ZDCVillageSlidingDoor::rightDoor);
    type.Field("goToButton", &ZDCVillageSlidingDoor::goToButton);
    type.Field("sound", &ZDCVillageSlidingDoor::sound);
    type.Method("OpenDoor", &ZDCVillageSlidingDoor::OpenDoor);
    type.Method("BeginToClose", &ZDCVillageSlidingDoor::BeginToClose);
    type.Method("IsItClosed", &ZDCVillageSlidingDoor::IsItClosed);
}
template struct Registered<ZDCVillageSlidingDoor>;
