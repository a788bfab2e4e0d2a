#include "game/village/shop/ZDCVillageBackpack.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/kit/Objects.h"

void ZDCVillageBackpack::Start() {
    if (_backpackDraggable) _backpackDraggable->OnTapped.Add(this, &ZDCVillageBackpack::ChangeBagState);
}

void ZDCVillageBackpack::ChangeBagState(Object*, Vec2) {
    _isBackpackOpened = !_isBackpackOpened;
    Kit::Show(_closedStateObject, !_isBackpackOpened);
    if (_openStateObject) _openStateObject->Place().SetScale(_isBackpackOpened ? Vec3{1, 1, 1} : Vec3{0, 0, 0});
}

void ZDCVillageBackpack::Describe(TypeBuilder<ZDCVillageBackpack>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageBackpack");
    type.Base<Component>();
    type.Field("_backpackDraggable", &ZDCVillageBackpack::_backpackDraggable);
    type.Field("_isBackpackOpened", &ZDCVillageBackpack::_isBackpackOpened);
    type.Field("_closedStateObject", &ZDCVillageBackpack::_closedStateObject);
    type.Field("_openStateObject", &ZDCVillageBackpack::_openStateObject);
}
template struct Registered<ZDCVillageBackpack>;
