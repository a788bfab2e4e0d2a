#include "game/menus/stores/MapStoreHelper.h"
#include "engine/core/TypeBuilder.h"

void MapStoreHelper::Describe(TypeBuilder<MapStoreHelper>& type) {
    type.Name("Game", "MapStoreHelper");
    type.Base<StoreListing, IVelmiraMapStoreHelper>();
}
template struct Registered<MapStoreHelper>;

void Describe(TypeBuilder<IVelmiraMapStoreHelper>& type) { type.Name("Game", "IVelmiraMapStoreHelper"); }
