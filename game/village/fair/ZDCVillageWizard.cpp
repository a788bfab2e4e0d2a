#include "game/village/fair/ZDCVillageWizard.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/TapLock.h"
#include "game/kit/Taps.h"

static constexpr float FortuneTrayY = -0.86f;

void ZDCVillageWizard::Start() {
    if (!FillFromCildren(spawner)) return;
    Kit::OnTap(this, &ZDCVillageWizard::HandleOnPointerDown);
    spawner->OnDraggableSpawned.Add(this, &ZDCVillageWizard::HandleDraggableSpawned);
    Settle();
    if (isConjuring) CallLater(&ZDCVillageWizard::HandOut, 0);  // the game ended before the ball came
}

// A save may have caught the swirl, or a ball on its way down.
void ZDCVillageWizard::Settle() {
    ShowSwirl(0);
    if (Ref<ZDDraggableObject> ball = spawner->spawnTarget->Owner().Below<ZDDraggableObject>()) {
        ball->SetLocalPositionY(FortuneTrayY);
        ball->Place().SetParent(targetInFrontOfMask);
    }
}

void ZDCVillageWizard::HandleOnPointerDown(Object*, Vec2) {
    if (ballSphere.IsAssigned()) StartRoutine(GenerateBall());
}

Routine ZDCVillageWizard::GenerateBall() {
    Kit::TapLock lock(Owner());
    isConjuring = true;
    for (int frame = 1; frame <= 3; ++frame) {
        if (frame != 2) Kit::PlaySoundAt(*this, mixSound);
        ShowSwirl(frame);
        co_await Seconds(0.15f);
    }
    ShowSwirl(0);
    co_await Seconds(1);
    HandOut();
}

void ZDCVillageWizard::HandOut() {
    isConjuring = false;
    spawner->GenerateNewItem();
    Kit::PlaySoundAt(*this, generateSound);
}

void ZDCVillageWizard::ShowSwirl(int frame) {
    Kit::Show(states, frame == 0);
    if (!ballSphere.IsAssigned()) return;
    const std::vector<Transform*>& parts = ballSphere.Target()->Place().Children();
    for (int i = 1; i <= 3; ++i)
        if (Transform* part = Kit::At(parts, i)) part->Owner().SetActive(i == frame);
}

void ZDCVillageWizard::HandleDraggableSpawned(Object*, ZDDraggableObject* ball) {
    if (!colors.empty()) ball->Sprites()->MainSprite()->color = Kit::AnyOf(colors);
    Tweens::Start(&ball->Owner(), {.to = OnlyY(FortuneTrayY), .time = 0.5f, .local = true});
    StartRoutine(EnableDragCollider(ball));
}

Routine ZDCVillageWizard::EnableDragCollider(Ref<ZDDraggableObject> ball) {
    Kit::TapLock lock(ball->Owner());
    if (Ref<ZDDraggableObject> previous = targetInFrontOfMask->Owner().Below<ZDDraggableObject>()) {
        previous->BeginDrop();
        previous->Physics()->AddForce({Chance().Between(-10.f, 10.f), 5}, ForceMode::Impulse);
    }
    co_await Seconds(0.5f);
    if (!ball) co_return;
    Tweens::Stop(&ball->Owner(), TweenKind::MoveTo);  // its last step would count from the new parent
    ball->Place().SetParent(targetInFrontOfMask);
}

void ZDCVillageWizard::Describe(TypeBuilder<ZDCVillageWizard>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageWizard");
    type.Base<ZDBehaviour>();
    type.Field("generateSound", &ZDCVillageWizard::generateSound);
    type.Field("mixSound", &ZDCVillageWizard::mixSound);
    type.Field("colors", &ZDCVillageWizard::colors);
    type.Field("ballSphere", &ZDCVillageWizard::ballSphere);
    type.Field("states", &ZDCVillageWizard::states);
    type.Field("targetInFrontOfMask", &ZDCVillageWizard::targetInFrontOfMask);
    type.Field("isConjuring", &ZDCVillageWizard::isConjuring);
}
template struct Registered<ZDCVillageWizard>;
