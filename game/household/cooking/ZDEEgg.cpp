#include "game/household/cooking/ZDEEgg.h"
#include <algorithm>
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/cooking/ZDEFryingPan.h"
#include "game/household/cooking/ZDEStove.h"
#include "game/household/fire/ZDEFire.h"
#include "game/household/food/Eating.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/kit/Blend.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"
#include "game/kit/Maths.h"
#include "game/kit/Sounds.h"
#include "game/kit/TapLock.h"

SpriteRenderer& ZDEEgg::Picture() const { return *Owner().Below<SpriteRenderer>(Inactive::Include); }

void ZDEEgg::Start() {
    if (!shell) shell = Picture().sprite;
    if (isCooked) ShowFried();
    if (Ref<ZDEFoodItem> food = Owner().Get<ZDEFoodItem>())
        food->SetEnabled(false);  // only tells mixing pots of its shell
    Draggable()->OnDestroyEvent.Add(this, &ZDEEgg::BackIntoShell);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDEEgg::LeaveIfSpoilt);
}

void ZDEEgg::ShowFried() {
    Ref<Sprite> bitten = Kit::At(eatingState, currState + 1);
    Picture().sprite = bitten ? bitten : done;
    Picture().color.a = isCooked ? 1 : 0.6f;
}

void ZDEEgg::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (isCooked) ShowFried();  // it may have left the heat half-way through a second round
    if (socket->socketTag != sock.socketTag) return;
    ShowFried();
    SetCollider(false);
    if (Ref<ZDEStove> stove = socket->Owner().Above<ZDEStove>(); stove && stove->isOn) StartCooking();
}

// ---- on the stove

void ZDEEgg::StartCooking(bool) {
    if (isSpoilt) return;
    StopRoutines();
    StartRoutine(YFry());
    burningEggSoundAc.Loop(*this, burningEggSound);
}

void ZDEEgg::StopAllCooking() {
    StopRoutines();
    burningEggSoundAc.Stop();
    if (fire) fire->PutOut();
    LeaveIfSpoilt();
}

Routine ZDEEgg::YFry() {
    for (float t : Kit::Blend(3)) {
        Picture().color.a = Kit::Lerp(0.7f, 1.f, t);
        co_await NextFrame();
    }
    isCooked = true;
    co_await YBurn(4);
    LeaveIfSpoilt();
}

Routine ZDEEgg::YBurn(float delay) {
    if (fire) fire->FireUp();
    co_await Seconds(delay);
    isSpoilt = true;
    Kit::TapLock panLock;
    if (Ref<ZDEFryingPan> pan = Owner().Above<ZDEFryingPan>()) panLock = Kit::TapLock(pan->Owner());
    Picture().SetEnabled(false);
    if (fire) fire->StopFire(0.01f);
    co_await Seconds(3);
}

// ---- its ends

void ZDEEgg::OnPointerUp(Object*, Vec2) { onUpY = WorldPositionY(); }

void ZDEEgg::OnGroundDroped(Object*, const Collision&) {
    if (!isSpoilt && !Kit::SocketOf(*this) && onUpY - WorldPositionY() > 3) StartRoutine(YBreak());
}

Routine ZDEEgg::YBreak() {
    isSpoilt = true;
    Picture().sprite = broken;
    SetCollider(false);
    co_await Seconds(2);
    for (float t : Kit::Blend(1)) {
        Picture().color.a = 1 - t;
        co_await NextFrame();
    }
    LeaveIfSpoilt();
}

void ZDEEgg::OnOverHoverHold(Object*, ZDHovering* hover) {
    constexpr float Delay = 0.7f;  // as for other food
    if (!isCooked || !Eating::IsMouth(hover) || !Eating::HasWaited(Draggable(), Delay)) return;
    constexpr Color Yolk{1, 0.82f, 0.3f, 1};
    Eating::ShowCrumbsAt(*hover, Yolk);
    Kit::PlaySound(Eating::DefaultSound());
    Draggable()->NoteUse();
    ChangeState();
}

void ZDEEgg::ChangeState() {
    currState = std::min(currState, Kit::Count(eatingState) - 1);
    if (currState < 0) return Draggable()->DestroyMe();
    Picture().sprite = Kit::At(eatingState, currState--);
}

void ZDEEgg::LeaveIfSpoilt() {
    if (std::exchange(isSpoilt, false)) Draggable()->DestroyMe();
}

void ZDEEgg::BackIntoShell(Object*) {
    isSpoilt = isCooked = false;
    StopAllCooking();
    currState = Kit::Count(eatingState) - 1;
    onUpY = 0;
    Picture().sprite = shell;
    Picture().color.a = 1;
    Picture().SetEnabled(true);
}

void ZDEEgg::Describe(TypeBuilder<ZDEEgg>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEEgg");
    type.Base<ZDInteractive>();
    type.Field("burningEggSound", &ZDEEgg::burningEggSound);
    type.Field("broken", &ZDEEgg::broken);
    type.Field("done", &ZDEEgg::done);
    type.Field("fire", &ZDEEgg::fire);
    type.Field("eatingState", &ZDEEgg::eatingState);
    type.Field("currState", &ZDEEgg::currState);
    type.Field("isCooked", &ZDEEgg::isCooked);
    type.Field("sock", &ZDEEgg::sock);
    type.Field("onUpY", &ZDEEgg::onUpY);
    type.Field("shell", &ZDEEgg::shell);
    type.Method("StartCooking", &ZDEEgg::StartCooking);
    type.Method("StopAllCooking", &ZDEEgg::StopAllCooking);
    type.Method("ChangeState", &ZDEEgg::ChangeState);
}
template struct Registered<ZDEEgg>;
