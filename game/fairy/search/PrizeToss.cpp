#include "game/fairy/search/PrizeToss.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/spawners/ZDClickSpawner.h"

void PrizeToss::Start() {
    if (auto spawner = Owner().Get<ZDClickSpawner>()) spawner->OnDraggableSpawned.Add(this, &PrizeToss::Toss);
}

void PrizeToss::Toss(Object*, ZDDraggableObject* prize) {
    float speed = 0.9f + 0.9f * static_cast<float>(tosses / 2 % 3);
    prize->BeginDrop();
    prize->Physics()->SetVelocity({tosses % 2 == 0 ? -speed : speed, 6});
    ++tosses;
}

void PrizeToss::Describe(TypeBuilder<PrizeToss>& type) {
    type.Name("Game", "PrizeToss");
    type.Base<ZDBehaviour>();
}
template struct Registered<PrizeToss>;
