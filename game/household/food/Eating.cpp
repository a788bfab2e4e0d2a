#include "game/household/food/Eating.h"
#include <algorithm>
#include <vector>
#include "engine/audio/AudioClip.h"
#include "engine/render/order/SortingGroup.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/household/food/ZDEFoodParticle.h"
#include "game/kit/Lists.h"

bool Eating::IsMouth(const ZDHovering* hover) {
    return hover && (hover->hoverTag.name == CharMouth || hover->hoverTag.name == AnimalMouth);
}

Ref<ZDECharacterController> Eating::EaterOf(const Component& food) {
    std::vector<Ref<ZDDraggableObject>> carried;
    food.Owner().AllAbove(carried);
    auto fed = std::ranges::find_if(carried, [](const auto& each) { return each->currentHoverObject; });
    if (fed == carried.end()) return nullptr;
    Ref<ZDDraggableObject> eater = (*fed)->currentHoverObject->Owner().Above<ZDDraggableObject>();
    return eater ? eater->Owner().Get<ZDECharacterController>() : nullptr;
}

bool Eating::HasWaited(ZDDraggableObject* thing, float seconds) {
    if (!thing || thing->TimeHoverSocket() <= seconds) return false;
    thing->ResetHoverTime();
    return true;
}

void Eating::ShowCrumbsAt(ZDHovering& mouth, const Color& color) {
    // The burst is not a part of the eater's sorting group, so the mouth's own order would hide it behind the eater.
    Ref<engine::SortingGroup> outermost = &mouth.SortingGroup();
    std::vector<Ref<engine::SortingGroup>> groups;
    mouth.Owner().AllAbove(groups);
    for (const Ref<engine::SortingGroup>& group : groups)
        if (group->IsEnabled()) outermost = group;
    ZDEFoodParticle::ShowFoodParticle({mouth.WorldPosition(), 0}, outermost->sortingLayer, outermost->sortingOrder + 1,
                                      color);
}

Ref<AudioClip> Eating::AnySoundOf(GeneralConsumingSound kind) {
    static const std::vector<std::string> names{"Default", "Bite", "Drink", "Custom"};
    auto sounds = ZDSoundManager::Instance();
    if (!sounds) return nullptr;
    auto* entry = ZDSoundManager::GetFoodSoundData(sounds->consumingSounds, Kit::At(names, static_cast<int>(kind)));
    return entry ? entry->audio : nullptr;
}

Ref<AudioClip> Eating::RefusalSound() {
    auto sounds = ZDSoundManager::Instance();
    auto* entry = sounds ? ZDSoundManager::GetFoodSoundData(sounds->consumingSounds, "Refused") : nullptr;
    return entry ? entry->audio : nullptr;
}

Ref<AudioClip> Eating::DefaultSound() {
    Ref<AudioClip> last;
    if (auto sounds = ZDSoundManager::Instance())
        for (const ZDSoundManager::SoundData& entry : sounds->consumingSounds)
            if (entry.name == "Default") last = entry.audio;
    return last;
}
