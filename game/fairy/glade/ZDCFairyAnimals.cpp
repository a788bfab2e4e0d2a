#include "game/fairy/glade/ZDCFairyAnimals.h"
#include <algorithm>
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/resting/RollingAside.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Blend.h"
#include "game/kit/Colors.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/TapLock.h"

namespace {
// Not what it wears or carries.
void SetOwnAlpha(const SceneObject& animal, float alpha) {
    Ref<ZDDraggableObject> draggable = animal.Get<ZDDraggableObject>();
    Kit::EachBelow<SpriteRenderer>(&animal, Inactive::Include, [&](SpriteRenderer& sprite) {
        if (!draggable || !draggable->ShouldIgnore(sprite)) sprite.color = Kit::WithAlpha(Kit::White, alpha);
    });
}

void ShowAll(const SceneObject& animal) {
    SetOwnAlpha(animal, 1);
    Ref<ZDDraggableObject> visitor = animal.IsActive() ? animal.Get<ZDDraggableObject>() : nullptr;
    if (visitor) RollingAside::MakeRoomFor(*visitor);
}

bool IsInUse(const SceneObject& animal) {
    Ref<ZDSocket> socket = animal.Below<ZDSocket>();
    Ref<ZDDraggableObject> draggable = animal.Get<ZDDraggableObject>();
    return (socket && socket->Count() > 0) || (draggable && (draggable->isMoving || draggable->IsPressed()));
}

/// Who has gone away is hidden there. Whoever is hidden anywhere else, as by the owl's search, has not.
bool IsAtHome(const ZDCFairyAnimals::Animals& entry, const SceneObject& animal) {
    const Vec3 away = animal.Place().WorldPosition() - entry.defPosition;
    return Vec2{away.x, away.y}.Length() <= 0.001f;
}

bool IsAnythingCarried() {
    return std::ranges::any_of(ZDCameraManager::Instance()->GetCurrentObjects(), [](const Ref<IInput>& held) {
        auto* thing = dynamic_cast<ZDDraggableObject*>(held.Get());
        return thing && thing->isMoving;
    });
}
}

void ZDCFairyAnimals::Start() {
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDCFairyAnimals::HandleBeforeSave);
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCFairyAnimals::SendAllAway);
    StartRoutine(SpawnRandomAnimal());
}

// As a game begins. After a pause they are still there.
void ZDCFairyAnimals::SendAllAway() {
    ZDSharing::Instance().onAfterLoad.Remove(this, &ZDCFairyAnimals::SendAllAway);
    for (const Animals& entry : animalList) CheckAnimalPosition(entry);
}

Routine ZDCFairyAnimals::SpawnRandomAnimal() {
    std::vector<size_t> hidden;
    for (;;) {
        co_await Seconds(static_cast<float>(Chance().Between(2, 4)));
        hidden.clear();
        for (size_t i = 0; i < animalList.size(); ++i)
            if (Ref<SceneObject> animal = animalList[i].rAnimal.Target();
                animal && !animal->IsActive() && IsAtHome(animalList[i], *animal))
                hidden.push_back(i);
        if (hidden.empty()) continue;
        size_t entry = Kit::AnyOf(hidden);
        Ref<SceneObject> animal = animalList[entry].rAnimal.Target();
        animal->SetActive(true);
        StartRoutine(FadeAnimal(animal, true));
        StartRoutine(DelayedCheckMoved(entry));
    }
}

Routine ZDCFairyAnimals::DelayedCheckMoved(size_t entry) {
    co_await Seconds(10);
    while (IsAnythingCarried()) co_await Seconds(1);  // it may be food, for this one
    CheckAnimalPosition(animalList.at(entry));
}

void ZDCFairyAnimals::CheckAnimalPosition(const Animals& temp) {
    Ref<SceneObject> animal = temp.rAnimal.Target();
    if (animal && animal->IsActive() && !IsInUse(*animal) && IsAtHome(temp, *animal))
        StartRoutine(FadeAnimal(animal, false));
}

Routine ZDCFairyAnimals::FadeAnimal(Ref<SceneObject> animal, bool value) {
    Kit::TapLock fingers(*animal), gifts;
    if (Ref<ZDSocket> socket = animal->Below<ZDSocket>()) gifts = Kit::TapLock(socket->Owner());
    for (float t : Kit::Blend(1)) {
        SetOwnAlpha(*animal, value ? t : 1 - t);
        co_await NextFrame();
        if (!animal) co_return;
        if (IsInUse(*animal)) {  // a finger was on it already
            SetOwnAlpha(*animal, 1);
            co_return;
        }
    }
    animal->SetActive(value);
    ShowAll(*animal);
}

// No save holds an animal half faded. Those that are shown stay a little longer.
void ZDCFairyAnimals::HandleBeforeSave() {
    StopRoutines();
    for (size_t i = 0; i < animalList.size(); ++i) {
        Ref<SceneObject> animal = animalList[i].rAnimal.Target();
        if (!animal) continue;
        ShowAll(*animal);
        if (animal->IsActive()) StartRoutine(DelayedCheckMoved(i));
    }
    StartRoutine(SpawnRandomAnimal());
}

void ZDCFairyAnimals::Describe(TypeBuilder<ZDCFairyAnimals>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyAnimals");
    type.Base<ZDBehaviour>();
    type.Field("animalList", &ZDCFairyAnimals::animalList);
}
template struct Registered<ZDCFairyAnimals>;

void ZDCFairyAnimals::Animals::Describe(TypeBuilder<Animals>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyAnimals+Animals");
    type.Field("rAnimal", &Animals::rAnimal);
    type.Field("defPosition", &Animals::defPosition);
}
template struct Registered<ZDCFairyAnimals::Animals>;
