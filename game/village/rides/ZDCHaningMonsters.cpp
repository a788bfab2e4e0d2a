#include "game/village/rides/ZDCHaningMonsters.h"
#include "engine/animation/Ease.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/kit/Objects.h"
#include "game/kit/Taps.h"

void ZDCHaningMonsters::Start() {
    if (monsters) Kit::OnTap(this, &ZDCHaningMonsters::HandlePointerDown);
}

void ZDCHaningMonsters::HandlePointerDown(Object*, Vec2) {
    isOn = !isOn;
    Tween move{.ease = Ease::Linear, .local = true};
    if (isOn) {
        ac.Loop(*this, sound);
        move.to = OnlyY(-0.78f);
        move.loop = TweenLoop::PingPong;
    } else {
        ac.Stop();
        if (!monsters->Children().empty()) lock = Kit::TapLock(Owner());
        move.to = OnlyY(-1.043f);
        move.then = {this, &ZDCHaningMonsters::EnableBc2d};
    }
    Kit::EachBelow<Transform>(&monsters->Owner(), Inactive::Skip, [&](Transform& monster) {
        if (&monster == monsters.Get()) return;
        Tweens::Stop(&monster.Owner());
        move.speed = Chance().Between(0.1f, 0.5f);
        Tweens::Start(&monster.Owner(), move);
    });
}

void ZDCHaningMonsters::EnableBc2d() { lock = {}; }

void ZDCHaningMonsters::Describe(TypeBuilder<ZDCHaningMonsters>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCHaningMonsters");
    type.Base<ZDBehaviour>();
    type.Field("monsters", &ZDCHaningMonsters::monsters);
    type.Field("sound", &ZDCHaningMonsters::sound);
    type.Method("EnableBc2d", &ZDCHaningMonsters::EnableBc2d);
}
template struct Registered<ZDCHaningMonsters>;
