#include "game/village/hotel/ZDCVillageRadio.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/kit/Effects.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/toys/media/RoomTuneDucker.h"

constexpr int RadioStations = 3, RadioDisplays = 3;

void ZDCVillageRadio::Start() {
    FillFromCildren(sr);
    Kit::OnTap(this, &ZDCVillageRadio::HandlePointerDown);
}

void ZDCVillageRadio::HandlePointerDown(Object*, Vec2) {
    isOn = !isOn;
    Kit::Enable(sr, isOn);
    Kit::Enable(Owner().Below<RoomTuneDucker>(), isOn);
    Kit::EachBelow<ZDEInstantiateParticleSystem>(&Owner(), Inactive::Skip, [this](ZDEInstantiateParticleSystem& notes) {
        (isOn ? Kit::PlayEffect : Kit::StopEffect)(&notes);
    });
    if (speakers)
        Kit::EachBelow<Transform>(&speakers->Owner(), Inactive::Skip, [this](Transform& each) { SetSpeaker(each); });
    if (!isOn) {
        ac.Stop();
        return StopRoutines();
    }
    ac.Loop(middleTransform ? *middleTransform : Place(), Kit::At(sounds, Chance().Below(0, RadioStations)));
    StartRoutine(ChangeDisplay());
}

void ZDCVillageRadio::SetSpeaker(Transform& speaker) const {
    if (&speaker == speakers.Get()) return;
    Tweens::Stop(&speaker.Owner());
    speaker.SetScale({1, 1, 1});
    if (isOn)
        Tweens::Start(&speaker.Owner(), {.kind = TweenKind::ScaleTo,
                                         .to = Vec3{1.2f, 1.2f, 1},
                                         .speed = 1.5f,
                                         .ease = Ease::OutBounce,
                                         .loop = TweenLoop::PingPong});
}

Routine ZDCVillageRadio::ChangeDisplay() {
    Kit::FlipBook display(sr, displays);
    while (display.Count() > 0) co_await display.Play(*this, 0, RadioDisplays - 1, 0.6f);
}

void ZDCVillageRadio::Describe(TypeBuilder<ZDCVillageRadio>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageRadio");
    type.Base<ZDBehaviour>();
    type.Field("displays", &ZDCVillageRadio::displays);
    type.Field("sounds", &ZDCVillageRadio::sounds);
    type.Field("speakers", &ZDCVillageRadio::speakers);
    type.Field("middleTransform", &ZDCVillageRadio::middleTransform);
}
template struct Registered<ZDCVillageRadio>;
