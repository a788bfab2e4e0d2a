#include "game/characters/parking/ShelfGap.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/shelf/BottomMenu.h"
#include "game/kit/Objects.h"

static constexpr int OrderOverShelf = 32767;

void ShelfGap::Make(SceneObject& held) {
    Transform* copied = held.Place().Child("menuEmpty");
    empty = copied ? &copied->Owner() : &SceneObject::Create("menuEmpty", &held);
    Kit::NeverSave(empty);
}

void ShelfGap::Remove() { Destroy(empty); }

bool ShelfGap::IsOpen() const {
    auto menu = BottomMenu::Instance();
    return menu && empty && menu->ContainsObjectSlowCheck(*empty);
}

void ShelfGap::Follow(ZDDraggableObject& held, bool isOverShelf) {
    if (!empty) return;
    if (!isOverShelf) return Close(held.Owner());
    auto menu = BottomMenu::Instance();
    if (IsOpen()) return menu->MoveToNearestSlot(*empty, held.WorldPositionX());
    empty->Place().SetPosition({});
    held.UpdateSorting(OrderOverShelf, SpriteLayer::S_DRAGGABLE);
    menu->AddObjectToMenu(menu->currentMenuGroup, *empty, BottomMenu::Slot::Closest, BottomMenu::Arrival::Glide);
}

void ShelfGap::Close(SceneObject& held) {
    if (!IsOpen()) return;
    BottomMenu::Instance()->RemoveIfInMenu({}, *empty);
    empty->Place().SetParent(&held.Place());
    empty->Place().SetPosition({});
}
