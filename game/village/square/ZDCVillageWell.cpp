#include "game/village/square/ZDCVillageWell.h"
#include <utility>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/kit/Effects.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

constexpr float WellBucketUpY = 1.35f, WellBucketDownY = -0.25f;

void ZDCVillageWell::Start() {
    if (!FillFromCildren(spawner) || !wheelClickable || !bucket) return;
    wheelClickable->OnPointerDown.Add(this, &ZDCVillageWell::HandlePointerDown);
    // All were saved on their way.
    Vec3 at = bucket->Place().Position();
    bucket->Place().SetPosition({at.x, isDown ? WellBucketDownY : WellBucketUpY, at.z});
    wheelClickable->Place().SetAngles({0, 0, isDown ? 180.f : 0.f});
    if (RollerSr) RollerSr->sprite = roller01;
}

void ZDCVillageWell::HandlePointerDown(Object*, Vec2) {
    if (crankLock) return;
    crankLock = Kit::TapLock(wheelClickable->Owner());
    isDown = !isDown;
    Kit::PlaySoundAt(*this, isDown ? goingDownSound : goingUpSound);
    StartRoutine(ChangeWallRoller());
    if (!isDown && std::exchange(spawnCount, (spawnCount + 1) % 3) == 0) FillBucket();

    Tweens::Start(
        &wheelClickable->Owner(),
        {.kind = TweenKind::RotateBy, .to = OnlyZ(isDown ? -1.5f : 1.5f), .speed = 700, .ease = Ease::InBack});
    Tweens::Start(bucket, {.to = OnlyY(isDown ? WellBucketDownY : WellBucketUpY),
                           .speed = 5,
                           .delay = 0.5f,
                           .ease = Ease::Linear,
                           .local = true,
                           .then = {this, &ZDCVillageWell::AnimationHasEnded}});
}

void ZDCVillageWell::AnimationHasEnded() {
    crankLock = {};
    if (isDown) Kit::RestartEffect(partInst);
}

Routine ZDCVillageWell::ChangeWallRoller() {
    co_await Seconds(0.5f);
    Kit::FlipBook turn(RollerSr, {roller02, roller01, roller02, roller01});
    co_await turn.Forward(*this, 0.1f);
}

void ZDCVillageWell::FillBucket() {
    if (!spawner->spawnTarget->Owner().Below<ZDDraggableObject>()) spawner->GenerateNewItem();
}

void ZDCVillageWell::Describe(TypeBuilder<ZDCVillageWell>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageWell");
    type.Base<ZDBehaviour>();
    type.Field("goingDownSound", &ZDCVillageWell::goingDownSound);
    type.Field("goingUpSound", &ZDCVillageWell::goingUpSound);
    type.Field("wheelClickable", &ZDCVillageWell::wheelClickable);
    type.Field("bucket", &ZDCVillageWell::bucket);
    type.Field("RollerSr", &ZDCVillageWell::RollerSr);
    type.Field("roller01", &ZDCVillageWell::roller01);
    type.Field("roller02", &ZDCVillageWell::roller02);
    type.Field("isDown", &ZDCVillageWell::isDown);
    type.Field("partInst", &ZDCVillageWell::partInst);
    type.Method("AnimationHasEnded", &ZDCVillageWell::AnimationHasEnded);
}
template struct Registered<ZDCVillageWell>;
