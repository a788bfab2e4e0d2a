#include "game/fairy/patches/RegrowingPatch.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

static bool IsSpotShown(const Ref<ZDClickSpawner>& spot) {
    Ref<BoxCollider> box = spot ? spot->Owner().Get<BoxCollider>() : nullptr;
    return box && box->IsEnabled();
}

static bool HasItem(ZDClickSpawner& spot) { return spot.AvailItemsCount() > 0; }

static void ShowSpotPicture(ZDClickSpawner& spot, bool shown) {
    Kit::Enable(spot.Owner().Below<SpriteRenderer>(), shown);
}

static void ShowSpot(ZDClickSpawner* spot, bool shown) {
    if (!spot) return;
    Kit::Enable(spot->Owner().Get<BoxCollider>(), shown);
    ShowSpotPicture(*spot, shown && HasItem(*spot));
}

const std::vector<Ref<ZDClickSpawner>>& RegrowingPatch::Spots() const {
    static const std::vector<Ref<ZDClickSpawner>> none;
    return none;
}

std::vector<int> RegrowingPatch::Plant(int picks) {
    for (const Ref<ZDClickSpawner>& spot : Spots()) {
        if (!spot) continue;
        spot->OnDraggableSpawned.Add(this, &RegrowingPatch::Cs_OnDraggableSpawned);
        spot->mayRunOut = true;
        spot->OnRanOutOfItems.Add(this, &RegrowingPatch::Cs_OnRanOutOfItems);
        spot->OnHaveItemsAgain.Add(this, &RegrowingPatch::Cs_OnHaveItemsAgain);
    }
    std::vector<int> drawn;
    for (int i = 0; i < picks; ++i) {
        drawn.push_back(Kit::Another(drawn.empty() ? -1 : drawn.back(), Kit::Count(Spots())));
        ShowSpot(Kit::At(Spots(), drawn.back()), true);
    }
    wanted = picks;
    GrowUpToWanted();  // some of those may have nothing left
    return drawn;
}

Ref<ZDClickSpawner> RegrowingPatch::ActivateRandomClickSpawner() const {
    std::vector<Ref<ZDClickSpawner>> hidden;
    for (const Ref<ZDClickSpawner>& spot : Spots())
        if (spot && !IsSpotShown(spot) && HasItem(*spot) && !Kit::Contains(sprouting, spot)) hidden.push_back(spot);
    return Kit::AnyOf(hidden);
}

void RegrowingPatch::GrowUpToWanted() {
    auto inSight = std::ranges::count_if(Spots(), [](const auto& spot) { return IsSpotShown(spot) && HasItem(*spot); });
    for (int missing = wanted - static_cast<int>(inSight) - Kit::Count(sprouting); missing > 0; --missing)
        Sprout(ActivateRandomClickSpawner());
}

void RegrowingPatch::Sprout(ZDClickSpawner* spot) {
    if (spot) StartRoutine(Grow(spot, SecondsToGrow()));
}

int RegrowingPatch::GetNumberOfClickSpawnEnabled() const {
    return static_cast<int>(std::ranges::count_if(Spots(), IsSpotShown));
}

void RegrowingPatch::Cs_OnDraggableSpawned(Object* sender, ZDDraggableObject*) {
    Ref<ZDClickSpawner> next = ActivateRandomClickSpawner();
    if (!next) return OnAllShown();
    Sprout(next);
    ShowSpot(dynamic_cast<ZDClickSpawner*>(sender), false);
}

void RegrowingPatch::Cs_OnRanOutOfItems(Object* sender) {
    if (auto* spot = dynamic_cast<ZDClickSpawner*>(sender)) ShowSpotPicture(*spot, false);
}

void RegrowingPatch::Cs_OnHaveItemsAgain(Object* sender) {
    if (auto* spot = dynamic_cast<ZDClickSpawner*>(sender)) ShowSpotPicture(*spot, IsSpotShown(spot));
    GrowUpToWanted();
}

Routine RegrowingPatch::Grow(Ref<ZDClickSpawner> spot, float seconds) {
    sprouting.push_back(spot);
    co_await Seconds(seconds);
    std::erase(sprouting, spot);
    if (spot) OnGrown(*spot);
    ShowSpot(spot, true);
}

void RegrowingPatch::Describe(TypeBuilder<RegrowingPatch>& type) {
    type.Name("Game", "RegrowingPatch");
    type.Base<ZDBehaviour>();
    type.Field("randomSpawner", &RegrowingPatch::randomSpawner);
    type.Method("GetNumberOfClickSpawnEnabled", &RegrowingPatch::GetNumberOfClickSpawnEnabled);
}
template struct Registered<RegrowingPatch>;
