#include "game/household/laundry/WashingMachine.h"
#include <algorithm>
#include <utility>
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/laundry/ZDEWashingPowder.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Lists.h"
#include "game/kit/Sounds.h"

static float TrayLevel(const Transform& tray) { return tray.Scale().x; }
static void AddToTray(Transform& tray, float amount) { tray.SetScale(tray.Scale() + Vec3{amount, 0, 0}); }

bool WashingMachine::powderIsFull() const { return trayPowder && TrayLevel(*trayPowder) >= powderMinMax.y; }
bool WashingMachine::softenerIsFull() const { return traySoftener && TrayLevel(*traySoftener) >= softenerMinMax.y; }

void WashingMachine::Start() {
    if (Ref<ZDClickableObject> button = Clickable()) button->OnPointerUp.Add(this, &WashingMachine::Button_OnPointerUp);
    if (traySocket && trayPowder && traySoftener)
        traySocket->OnDraggableHoldOverMe.Add(this, &WashingMachine::TraySocket_OnDraggableHoldOverMe);
    if (washingDoor) ConnectDoor();

    bool wasOn = std::exchange(isOn, false);
    consuming = false;
    ShowWashing();
    if (wasOn) Button_OnPointerUp(this, {});
    InitLight();
    if (wasOn && !isOn) SetLight();
}

void WashingMachine::Button_OnPointerUp(Object*, Vec2) {
    Kit::PlaySoundAt(*this, buttonPush);
    // An empty drum only forbids a start: a machine that cannot stop would keep its door locked for good.
    // The socket's own list is not asked, because after a load it is filled later than this starts.
    bool isLoaded = washingSocket && washingSocket->Owner().Below<ZDDraggableObject>();
    if (!IsDoorShut() || !(isOn || isLoaded)) return;
    CancelCalls();
    SetLight();
    isOn ? SwitchOff() : SwitchOn();
}

void WashingMachine::StopWashing() { Button_OnPointerUp(this, {}); }

void WashingMachine::SwitchOn() {
    isOn = true;
    ShowWashing();
    CallLater(&WashingMachine::StopWashing, washingTime);
    if (trayPowder && traySoftener) StartRoutine(Consume());
    else StopWashing();
    OnWashingMachineOn.Raise();
}

void WashingMachine::SwitchOff() {
    isOn = consuming = false;
    StopRoutines();
    ShowWashing();
    Kit::PlaySoundAt(*this, finishSound);
}

void WashingMachine::ShowWashing() {
    LockDoor(isOn);
    isOn ? ac.Loop(*this, washingSound) : ac.Stop();
    if (washingAnimation) washingAnimation->Owner().SetActive(isOn);
}

void WashingMachine::WashDoor_onOpening(Object*) {
    if (isOn) CloseDoor();
}

void WashingMachine::InitLight() {
    if (!lightSpriteRenderer) return;
    auto shown = std::ranges::find(lightTextures, lightSpriteRenderer->sprite);
    if (shown != lightTextures.end()) lightIndex = static_cast<int>(shown - lightTextures.begin());
}

void WashingMachine::SetLight() {
    lightIndex = Kit::Wrapped(lightIndex + 1, Kit::Count(lightTextures));
    Kit::FlipBook(lightSpriteRenderer, lightTextures).Show(lightIndex);
}

bool WashingMachine::UseSome(Transform* tray, float empty) const {
    if (!tray || TrayLevel(*tray) <= empty) return false;
    AddToTray(*tray, -washingConsume);
    return true;
}

Routine WashingMachine::Consume() {
    for (consuming = true; consuming;) {
        co_await Seconds(0.1f);
        bool hadPowder = UseSome(trayPowder, powderMinMax.x), hadSoftener = UseSome(traySoftener, softenerMinMax.x);
        co_await NextFrame();
        consuming = hadPowder || hadSoftener;
    }
}

void WashingMachine::TraySocket_OnDraggableHoldOverMe(Object*, ZDDraggableObject* draggable, Vec2) {
    Ref<ZDEWashingPowder> box = draggable->Owner().Get<ZDEWashingPowder>();
    if (!box) return;
    Transform* tray = nullptr;
    if (box->type == ZDEWashingPowder::item::powder && !powderIsFull()) tray = trayPowder;
    if (box->type == ZDEWashingPowder::item::softener && !softenerIsFull()) tray = traySoftener;
    if (!tray) return;
    if (isOn && !consuming) StartRoutine(Consume());
    AddToTray(*tray, box->fillSpeed);
}

void WashingMachine::Describe(TypeBuilder<WashingMachine>& type) {
    type.Name("Game", "Zandrel.Extensions.WashingMachine");
    type.Base<ZDInteractive>();
    type.Event("OnWashingMachineOn", &WashingMachine::OnWashingMachineOn);
    type.Field("washingSocket", &WashingMachine::washingSocket);
    type.Field("washingAnimation", &WashingMachine::washingAnimation);
    type.Field("washingDoor", &WashingMachine::washingDoor);
    type.Field("buttonPush", &WashingMachine::buttonPush);
    type.Field("washingSound", &WashingMachine::washingSound);
    type.Field("finishSound", &WashingMachine::finishSound);
    type.Field("washingTime", &WashingMachine::washingTime);
    type.Field("lightSpriteRenderer", &WashingMachine::lightSpriteRenderer);
    type.Field("lightTextures", &WashingMachine::lightTextures);
    type.Field("traySocket", &WashingMachine::traySocket);
    type.Field("trayPowder", &WashingMachine::trayPowder);
    type.Field("powderMinMax", &WashingMachine::powderMinMax);
    type.Field("traySoftener", &WashingMachine::traySoftener);
    type.Field("softenerMinMax", &WashingMachine::softenerMinMax);
    type.Field("washingConsume", &WashingMachine::washingConsume);
    type.Field("isOn", &WashingMachine::isOn);
    type.Field("consuming", &WashingMachine::consuming);
    type.Method("StopWashing", &WashingMachine::StopWashing);
}
template struct Registered<WashingMachine>;
