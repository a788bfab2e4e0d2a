#include <algorithm>
#include <cmath>
#include "engine/core/LentList.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/RShareItem.h"
#include "game/core/objects/SaveFlags.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/shelf/BottomMenu.h"

namespace {
bool IsListed(const std::vector<Ref<SceneObject>>& group, const SceneObject& object) {
    return std::ranges::any_of(group, [&](const Ref<SceneObject>& each) { return each.Get() == &object; });
}

bool MayBeShown(const SceneObject& object) {
    LentList<Ref<BottomMenu::IMenuFilterVisibility>> locks;
    object.AllBelow(*locks);
    return std::ranges::all_of(*locks, [](const auto& lock) { return lock->CanShow(); });
}
}

const BottomMenu::MenuLayout::MenuEntry* BottomMenu::MenuLayout::GetMenuEntry(const SceneObject& target) const {
    auto found = std::ranges::find(entrys, &target, [](const MenuEntry& entry) { return entry.gameObject.Get(); });
    return found == entrys.end() ? nullptr : &*found;
}

void BottomMenu::MenuLayout::Cleanup(const Transform& parentTransform) {
    std::erase_if(entrys, [&](const MenuEntry& entry) {
        return !entry.gameObject || entry.gameObject->Place().Parent() != &parentTransform;
    });
}

float BottomMenu::MenuLayout::Update(const Transform& parentTransform, float spaceBetwenObjects,
                                     int maxNumberOfObjects) {
    Cleanup(parentTransform);
    entrys.resize(parentTransform.Children().size());
    for (size_t i = 0; i < entrys.size(); ++i) entrys[i].gameObject = &parentTransform.Children()[i]->Owner();
    return CalculateEntrys(entrys, spaceBetwenObjects, maxNumberOfObjects);
}

float BottomMenu::MenuLayout::CalculateEntrys(std::vector<MenuEntry>& entrys, float spaceBetwenObjects,
                                              int maxNumberOfObjects) {
    int count = std::min(maxNumberOfObjects, static_cast<int>(entrys.size()));
    float middle = static_cast<float>(count - 1) / 2;
    for (int i = 0; i < count; ++i) entrys[i].localOffset = (static_cast<float>(i) - middle) * spaceBetwenObjects;
    return (middle + 1) * spaceBetwenObjects;
}

float BottomMenu::UpdateLayout() { return layout.Update(objects->Place(), spaceBetwenObjects, maxNumberOfChars); }

Vec2 BottomMenu::PlaceInRow(const MenuLayout::MenuEntry& slot) const {
    auto element = slot.gameObject->Get<IMenuLayoutElement>();
    return Vec2{slot.localOffset, yOffset} + (element ? element->GetOffsetInMenu() : Vec2{0, plankHeight});
}

void BottomMenu::AddMenuGroup(std::string_view group) { menuObjects.try_emplace(std::string(group)); }

void BottomMenu::AddToGroupInternal(SceneObject& obj, std::string_view group) {
    auto& list = menuObjects[std::string(group)];
    std::erase_if(list, [](const Ref<SceneObject>& each) { return !each; });
    if (!IsListed(list, obj)) list.push_back(&obj);
}

void BottomMenu::PutAway(SceneObject& obj) const {
    obj.Place().SetParent(nullptr);
    obj.Place().SetWorldPosition(hidePosition);
}

void BottomMenu::AddObjectToMenu(std::string_view group, SceneObject& obj, Slot slot, Arrival arrival) {
    if (auto lock = obj.Below<IMenuFilterVisibility>(); lock && !(lock->CanShow() && lock->CheckInitialGame()))
        AddToGroupInternal(obj, HiddenGroup);
    if (group.empty()) group = currentMenuGroup;
    if (group == DeleteGroup && currentMenuGroup == DeleteGroup && isVisible) return Destroy(&obj);

    AddToGroupInternal(obj, group);
    if (group == currentMenuGroup) AddObjectToCurrentMenu(obj, slot, arrival);
    else PutAway(obj);
    EnableDisableMenuItemPhysics(obj, false);
}

void BottomMenu::AddCharacterToHiddenMenu(SceneObject& obj) {
    AddToGroupInternal(obj, HiddenGroup);
    PutAway(obj);
}

Transform* BottomMenu::GetClosest(Vec2 position) const {
    const auto& row = objects->Place().Children();
    auto distance = [&](const Transform* child) { return std::abs(child->WorldPosition().x - position.x); };
    return row.empty() ? nullptr : *std::ranges::min_element(row, {}, distance);
}

void BottomMenu::AddObjectToCurrentMenu(SceneObject& obj, Slot slot, Arrival arrival) {
    Transform& place = obj.Place();
    int index = 0;
    if (const Transform* closest = slot == Slot::Closest ? GetClosest(place.WorldPosition()) : nullptr)
        index = closest->Index() + (closest->WorldPosition().x < place.WorldPosition().x ? 1 : 0);
    place.SetParent(&objects->Place());
    place.SetIndex(index);
    UpdateLayout();
    if (arrival == Arrival::Snap) place.SetPosition({PlaceInRow(*layout.GetMenuEntry(obj)) - Vec2{0, yOffset}, 0});
    // A finger takes it there, also a baby whose carrier was parked a moment before.
    if (auto draggable = obj.Get<ZDDraggableObject>()) {
        draggable->UpdateSorting(OrderOnShelf, SpriteLayer::S_DRAGGABLE);
        draggable->Physics()->SetSimulated(true);
        draggable->Physics()->SetKinematic(true);
    }
}

void BottomMenu::MoveToNearestSlot(SceneObject& placeholder, float x) {
    if (placeholder.Place().Parent() != &objects->Place()) return;
    UpdateLayout();
    float inRow = x - objects->Place().WorldPosition().x;
    const MenuLayout::MenuEntry* nearest = &layout.Entrys().front();
    for (const auto& slot : layout.Entrys())
        if (std::abs(slot.localOffset - inRow) <= std::abs(nearest->localOffset - inRow)) nearest = &slot;
    const Transform& neighbour = nearest->gameObject->Place();
    if (&neighbour != &placeholder.Place())
        placeholder.Place().SetIndex(neighbour.Index() + (neighbour.WorldPosition().x < x ? 1 : 0));
}

bool BottomMenu::Unlist(const SceneObject& obj) {
    size_t removed = 0;
    for (auto& [name, group] : menuObjects)
        removed += std::erase_if(group, [&](const Ref<SceneObject>& each) { return each.Get() == &obj; });
    return removed > 0;
}

bool BottomMenu::RemoveIfInMenu(std::string_view, SceneObject& obj) {
    EnableDisableMenuItemPhysics(obj, true);
    return Unlist(obj);
}

void BottomMenu::RemoveObjectFromMenu(std::string_view, SceneObject& obj) {
    if (!Unlist(obj)) EnableDisableMenuItemPhysics(obj, true);
}

bool BottomMenu::ContainsObject(std::string_view, const SceneObject& obj) const { return ContainsObjectSlowCheck(obj); }

bool BottomMenu::ContainsObjectSlowCheck(const SceneObject& obj) const {
    return std::ranges::any_of(menuObjects, [&](const auto& group) { return IsListed(group.second, obj); });
}

bool BottomMenu::IsCharacterRestricted(const SceneObject& obj, const std::vector<RShareItem>& lockedCharacterList) {
    return std::ranges::any_of(lockedCharacterList, [&](const RShareItem& locked) {
        return locked.Target() && &locked.Target()->Owner() == &obj;
    });
}

void BottomMenu::SetActiveMenuGroup(const std::string& group) {
    if (group == currentMenuGroup) return;
    currentMenuGroup = group;
    RebuildMenu();
}

void BottomMenu::RebuildMenu() {
    LentList<Ref<SceneObject>> parked;
    for (auto& [name, group] : menuObjects) {
        parked->insert(parked->end(), group.begin(), group.end());
        group.clear();
    }
    for (const Ref<SceneObject>& object : *parked) {
        if (!object) continue;
        auto element = object->Get<IMenuLayoutElement>();
        if (!MayBeShown(*object)) AddToGroupInternal(*object, HiddenGroup);
        else AddToGroupInternal(*object, element ? element->GetGroupString() : currentMenuGroup);
    }

    while (!objects->Place().Children().empty()) PutAway(objects->Place().Children().front()->Owner());
    for (const Ref<SceneObject>& object : menuObjects[currentMenuGroup]) {
        AddObjectToCurrentMenu(*object, Slot::First, Arrival::Snap);
        EnableDisableMenuItemPhysics(*object, false);
    }

    UpdateLayout();
    for (const auto& slot : layout.Entrys()) {  // low at first: they rise into place while the shelf opens
        Transform& place = slot.gameObject->Place();
        place.SetPosition({slot.localOffset, 0, place.Position().z});
    }
}

// What a parked doll wears and holds cannot be taken from it. Its own body is left alone.
void BottomMenu::EnableDisableMenuItemPhysics(SceneObject& obj, bool enable) {
    if (!IsSaved(obj)) return;
    std::erase_if(_disabledPhysics, [](const DisabledPhysics& entry) { return !entry.parked; });
    auto known =
        std::ranges::find(_disabledPhysics, &obj, [](const DisabledPhysics& entry) { return entry.parked.Get(); });

    if (enable && known != _disabledPhysics.end()) {
        for (const Ref<ZDPhysics>& physics : known->carried)
            if (physics) physics->SetSimulated(true);
        _disabledPhysics.erase(known);
    } else if (!enable && known == _disabledPhysics.end()) {
        DisabledPhysics entry{&obj};
        obj.AllBelow(entry.carried);
        std::erase_if(entry.carried,
                      [&](const Ref<ZDPhysics>& each) { return &each->Owner() == &obj || !each->Simulated(); });
        for (const Ref<ZDPhysics>& physics : entry.carried) physics->SetSimulated(false);
        _disabledPhysics.push_back(std::move(entry));
    }
}
