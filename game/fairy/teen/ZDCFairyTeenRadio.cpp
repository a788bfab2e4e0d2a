#include "game/fairy/teen/ZDCFairyTeenRadio.h"
#include <algorithm>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/behaviours/frames/ZDEObjectAnimation.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/TapLock.h"
#include "game/toys/media/RoomTuneDucker.h"

namespace {
Ref<ZDEObjectAnimation> BlinkOf(const SceneObject* stone) { return stone ? stone->Get<ZDEObjectAnimation>() : nullptr; }

void DarkenStone(const SceneObject* stone) {
    Ref<ZDEObjectAnimation> blink = BlinkOf(stone);
    if (!blink) return;
    blink->frameSpeed = 1;
    blink->loop = false;
    blink->StopAnimation(true);
    blink->ResetAnimation(true);
}
}

void ZDCFairyTeenRadio::OnPointerDown(Object*, Vec2) {
    Kit::LockTapsFor(Owner(), 2);
    musicState = Kit::Wrapped(musicState + 1, 4);
    if (musicState == 0) return ResetStates();
    if (musicState == 1) return State1();
    TurnOffLeftVoid();
    TurnOffRightVoid();
    if (musicState == 2) State2();
    else State3();
}

void ZDCFairyTeenRadio::StartSong(int number, AudioClip* clip) {
    Bounce();
    song.Stop();
    song.Loop(*this, clip);
    Kit::Enable(Owner().Get<RoomTuneDucker>());
    if (notes) notes->Play();
    StartRoutine(TurnOn(rightStones, number));
    StartRoutine(TurnOn(leftStones, number));
}

void ZDCFairyTeenRadio::ResetStates() {
    Bounce();
    song.Stop();
    Kit::Enable(Owner().Get<RoomTuneDucker>(), false);
    if (notes) notes->Stop();
    StartRoutine(TurnOff(leftStones));
    StartRoutine(TurnOff(rightStones));
}

void ZDCFairyTeenRadio::Bounce() {
    if (Ref<SpriteRenderer> look = Owner().Below<SpriteRenderer>())
        Tweens::Start(&look->Owner(), {.kind = TweenKind::PunchScale, .to = Vec3{0.2f, 0.2f, 0}});
}

Routine ZDCFairyTeenRadio::TurnOn(Stones row, int songNumber) {
    if (songNumber == 2) std::ranges::reverse(row);
    for (const Ref<SceneObject>& stone : row) {
        if (Ref<ZDEObjectAnimation> blink = BlinkOf(stone)) {
            blink->frameSpeed = songNumber == 3 ? Chance().Between(0.2f, 0.4f) : 1;
            blink->loop = true;
            blink->PlayTheAnimation();
        }
        co_await Seconds(0.1f);
    }
}

Routine ZDCFairyTeenRadio::TurnOff(Stones row) {
    for (const Ref<SceneObject>& stone : row) {
        DarkenStone(stone);
        co_await Seconds(0.05f);
    }
}

void ZDCFairyTeenRadio::TurnOffLeftVoid() { std::ranges::for_each(leftStones, DarkenStone); }
void ZDCFairyTeenRadio::TurnOffRightVoid() { std::ranges::for_each(rightStones, DarkenStone); }

void ZDCFairyTeenRadio::Describe(TypeBuilder<ZDCFairyTeenRadio>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyTeenRadio");
    type.Base<ZDInteractive>();
    type.Field("sound1", &ZDCFairyTeenRadio::sound1);
    type.Field("sound2", &ZDCFairyTeenRadio::sound2);
    type.Field("sound3", &ZDCFairyTeenRadio::sound3);
    type.Field("musicState", &ZDCFairyTeenRadio::musicState);
    type.Field("notes", &ZDCFairyTeenRadio::notes);
    type.Field("rightStones", &ZDCFairyTeenRadio::rightStones);
    type.Field("leftStones", &ZDCFairyTeenRadio::leftStones);
    type.Method("State1", &ZDCFairyTeenRadio::State1);
    type.Method("State2", &ZDCFairyTeenRadio::State2);
    type.Method("State3", &ZDCFairyTeenRadio::State3);
    type.Method("TurnOffLeftVoid", &ZDCFairyTeenRadio::TurnOffLeftVoid);
    type.Method("TurnOffRightVoid", &ZDCFairyTeenRadio::TurnOffRightVoid);
}
template struct Registered<ZDCFairyTeenRadio>;
