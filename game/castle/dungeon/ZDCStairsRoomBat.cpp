#include "game/castle/dungeon/ZDCStairsRoomBat.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/castle/dungeon/ZDCStairsRoomBats.h"
#include "game/castle/dungeon/ZDCStairsRoomChangeButton.h"
#include "game/castle/dungeon/ZDCStairsRooomButterfly.h"
#include "game/kit/Effects.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

constexpr Vec3 BatWindow{0, 5, 0};

static void FlapBatWing(SceneObject* wing, const char* name, float from, float to) {
    if (!wing) return;
    wing->Place().SetAngles({0, 0, from});
    Tweens::Start(wing, {.kind = TweenKind::RotateTo,
                         .to = Vec3{0, 0, to},
                         .speed = 400,
                         .ease = Ease::Linear,
                         .loop = TweenLoop::PingPong,
                         .local = true,
                         .name = name});
}

void ZDCStairsRoomBat::Start() {
    Kit::OnTap(this, &ZDCStairsRoomBat::Click_OnPointerDown);
    ZDCStairsRoomChangeButton::change.Add(this, &ZDCStairsRoomBat::checkState);
    BatFly();
    GetPath();
}

void ZDCStairsRoomBat::BatFly() {
    FlapBatWing(leftWing, "RotateLeftWing", 345, 25);
    FlapBatWing(rightWing, "RotateRightWing", 15, -25);
}

void ZDCStairsRoomBat::ButterFlyFly() {
    if (butterFly) butterFly->Fly();
}

void ZDCStairsRoomBat::StopWings() {
    Tweens::Stop(leftWing);
    Tweens::Stop(rightWing);
}

void ZDCStairsRoomBat::GetPath() {
    if (!poly || poly->Paths().empty()) return;
    Vec3 path{Kit::AnyOf(poly->Paths().front()), 0};
    Tweens::Start(&Owner(), {.to = path,
                             .speed = 5,
                             .ease = Ease::InOutSine,
                             .local = true,
                             .name = "GetPath",
                             .then = {this, &ZDCStairsRoomBat::Wait}});
    rest.Dispose();
}

void ZDCStairsRoomBat::Wait() {
    Rest();
    myRoutine = StartRoutine(WaitFor(0.5f));
}

void ZDCStairsRoomBat::Rest() {
    if (auto window = darkWindowBc2d ? darkWindowBc2d->Owner().Get<ZDCStairsRoomBats>() : nullptr)
        rest = window->LetRest();
}

Routine ZDCStairsRoomBat::WaitFor(float time) {
    co_await Seconds(time);
    GetPath();
}

void ZDCStairsRoomBat::checkState() {
    StopRoutines();  // a pause would end with another flight
    Kit::PlaySoundAt(*this, hallwayPoofEfect);
    bool isButterfly = changeButton && changeButton->isButterfly;
    Kit::Show(wings, !isButterfly);
    Kit::Show(butterfly, isButterfly);
    if (auto sr = Owner().Get<SpriteRenderer>()) sr->sprite = isButterfly ? butterflyBody : batBody;
    if (isButterfly) {
        StopWings();
        ButterFlyFly();
    } else {
        BatFly();
        if (butterFly) butterFly->StopFly();
    }
    myRoutine = StartRoutine(YPuff());
}

Routine ZDCStairsRoomBat::YPuff() {
    if (butPs) butPs->Place().SetWorldPosition(Place().WorldPosition());
    Kit::RestartEffect(butPs);
    SetPos();
    GetPath();
    Rest();
    co_await Seconds(0.2f);
    Kit::PlaySound(stairsBatClick);
}

void ZDCStairsRoomBat::SetPos() {
    Tweens::Stop(&Owner());  // or a new flight to the same corner would count as the old one going on
    Place().SetPosition(BatWindow);
}

void ZDCStairsRoomBat::Click_OnPointerDown(Object*, Vec2) {
    checkState();
    Tweens::Stop(&Owner());
    StopWings();
    StopRoutine(myRoutine);
}

void ZDCStairsRoomBat::Describe(TypeBuilder<ZDCStairsRoomBat>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCStairsRoomBat");
    type.Base<Component>();
    type.Field("changeButton", &ZDCStairsRoomBat::changeButton);
    type.Field("butterFly", &ZDCStairsRoomBat::butterFly);
    type.Field("batBody", &ZDCStairsRoomBat::batBody);
    type.Field("butterflyBody", &ZDCStairsRoomBat::butterflyBody);
    type.Field("wings", &ZDCStairsRoomBat::wings);
    type.Field("butterfly", &ZDCStairsRoomBat::butterfly);
    type.Field("hallwayPoofEfect", &ZDCStairsRoomBat::hallwayPoofEfect);
    type.Field("stairsBatClick", &ZDCStairsRoomBat::stairsBatClick);
    type.Field("leftWing", &ZDCStairsRoomBat::leftWing);
    type.Field("rightWing", &ZDCStairsRoomBat::rightWing);
    type.Field("poly", &ZDCStairsRoomBat::poly);
    type.Field("darkWindowBc2d", &ZDCStairsRoomBat::darkWindowBc2d);
    type.Field("butPs", &ZDCStairsRoomBat::butPs);
    type.Method("BatFly", &ZDCStairsRoomBat::BatFly);
    type.Method("ButterFlyFly", &ZDCStairsRoomBat::ButterFlyFly);
    type.Method("Wait", &ZDCStairsRoomBat::Wait);
}
template struct Registered<ZDCStairsRoomBat>;
