#include "game/household/table/ZDEPopcornBox.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/household/food/Eating.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/kit/Objects.h"

void ZDEPopcornBox::Start() {
    startY = 0.133f;
    for (ZDClickSpawner* spawner : {popcornSpawnerBlue, popcornSpawnerYellow, popcornSpawnerRed})
        if (spawner) {
            spawner->OnDraggableSpawned.Add(this, &ZDEPopcornBox::HandleSpawned);
            spawner->OnTakenBack.Add(this, &ZDEPopcornBox::HandleTakenBack);
        }
    if (!Fill(box)) return;
    box->OnDestroyEvent.Add(this, &ZDEPopcornBox::HandleLeavesPlay);
    box->OnOverHoverHold.Add(this, &ZDEPopcornBox::HandleHover);
}

void ZDEPopcornBox::HandleSpawned(Object*, ZDDraggableObject*) { popcornState(currLevel - 1); }

void ZDEPopcornBox::HandleTakenBack(Object*) { popcornState(currLevel + 1); }

void ZDEPopcornBox::HandleHover(Object*, ZDHovering* hover) {
    constexpr float SecondsForBite = 0.7f;
    Ref<ZDEFoodItem> piece = Owner().Below<ZDEFoodItem>(Inactive::Include);
    if (!piece || currLevel == 0 || !Eating::IsMouth(hover) || !Eating::HasWaited(box, SecondsForBite)) return;
    Eating::ShowCrumbsAt(*hover, piece->eatParticleColor);
    piece->PlaySound();
    box->NoteUse();
    popcornState(currLevel - 1);
}

void ZDEPopcornBox::popcornState(int level) {
    if (level > FullLevel) return;
    currLevel = std::max(level, 0);  // to a spawner, -1 would mean no limit
    if (popcorn) {
        Vec3 place = popcorn->Place().Position();
        popcorn->Place().SetPosition({place.x, startY + step * static_cast<float>(currLevel), place.z});
    }
    if (popcornSpawnerBlue) popcornSpawnerBlue->itemsLeft = static_cast<int16_t>(currLevel);
    for (ZDClickSpawner* spawner : {popcornSpawnerBlue, popcornSpawnerYellow, popcornSpawnerRed})
        if (spawner) Kit::Enable(spawner->Owner().Get<BoxCollider>(), currLevel > 0);
}

void ZDEPopcornBox::Describe(TypeBuilder<ZDEPopcornBox>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEPopcornBox");
    type.Base<ZDBehaviour>();
    type.Field("popcorn", &ZDEPopcornBox::popcorn);
    type.Field("currLevel", &ZDEPopcornBox::currLevel);
    type.Field("popcornSpawnerBlue", &ZDEPopcornBox::popcornSpawnerBlue);
    type.Field("popcornSpawnerYellow", &ZDEPopcornBox::popcornSpawnerYellow);
    type.Field("popcornSpawnerRed", &ZDEPopcornBox::popcornSpawnerRed);
    type.Field("startY", &ZDEPopcornBox::startY);
    type.Field("step", &ZDEPopcornBox::step);
    type.Method("popcornState", &ZDEPopcornBox::popcornState);
}
template struct Registered<ZDEPopcornBox>;
