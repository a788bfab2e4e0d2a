#include "game/fairy/teen/ZDCFairyFireWormsPlace.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/fairy/flight/FairyRoad.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

void ZDCFairyFireWormsPlace::Start() {
    for (const Ref<SceneObject>& bug : bugs)
        if (auto clickable = bug ? bug->Get<ZDClickableObject>() : nullptr)
            clickable->OnPointerDown.Add(this, &ZDCFairyFireWormsPlace::Go_OnPointerDown);
}

void ZDCFairyFireWormsPlace::OnPointerDown(Object*, Vec2) {
    for (const Ref<SceneObject>& bug : bugs) {
        if (!bug) continue;
        bug->SetActive(true);
        if (!lock) lock = Kit::TapLock(Owner());  // only with a flight whose end opens it again
        StartRoutine(FlyAnimation(bug, GenerateRoad(*bug)));
    }
    float swing = Chance().Between(0, 99) < 50 ? -20 : 20;
    if (archon) Tweens::Start(&archon->Owner(), {.kind = TweenKind::PunchRotation, .to = Vec3{0, 0, swing}});
}

std::vector<Vec2> ZDCFairyFireWormsPlace::GenerateRoad(const SceneObject& go) const {
    Vec2 home{go.Place().WorldPosition().x, go.Place().WorldPosition().y};
    FairyRoad::Points road = FairyRoad::Wander(home, home, minMaxX, minMaxY);
    FairyRoad::SetLineRendererToPoints(go.Place(), road);
    return road;
}

// A worm that was caught flies on unseen, and so is home in time for the next release.
Routine ZDCFairyFireWormsPlace::FlyAnimation(Ref<SceneObject> go, std::vector<Vec2> positions) {
    for (FairyRoad::Flight flight(&go->Place(), positions, 0.2f); flight.Step();) co_await NextFrame();
    lock = {};
    Kit::Hide(go);
}

int ZDCFairyFireWormsPlace::GetObjectClicked(const Object* sender) const {
    for (int i = 0; i < Kit::Count(bugs); ++i)
        if (Ref<SceneObject> bug = Kit::At(bugs, i); bug && sender && bug->Get<ZDClickableObject>().Get() == sender)
            return i;
    return -1;
}

void ZDCFairyFireWormsPlace::Go_OnPointerDown(Object* sender, Vec2 position) {
    int caught = GetObjectClicked(sender);
    Ref<SceneObject> bug = Kit::At(bugs, caught);
    if (!bug) return;
    if (Ref<ParticleSystem> burst = Kit::At(particles, caught)) {
        burst->Place().SetWorldPosition({position.x, position.y, 0});
        burst->Play();
    }
    bug->SetActive(false);
    bug->Place().SetPosition({});
}

void ZDCFairyFireWormsPlace::Describe(TypeBuilder<ZDCFairyFireWormsPlace>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyFireWormsPlace");
    type.Base<ZDInteractive>();
    type.Field("bugs", &ZDCFairyFireWormsPlace::bugs);
    type.Field("particles", &ZDCFairyFireWormsPlace::particles);
    type.Field("archon", &ZDCFairyFireWormsPlace::archon);
    type.Field("minMaxX", &ZDCFairyFireWormsPlace::minMaxX);
    type.Field("minMaxY", &ZDCFairyFireWormsPlace::minMaxY);
    type.Field("roadList", &ZDCFairyFireWormsPlace::roadList);
}
template struct Registered<ZDCFairyFireWormsPlace>;
