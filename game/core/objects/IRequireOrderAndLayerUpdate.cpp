#include "game/core/objects/IRequireOrderAndLayerUpdate.h"
#include <array>
#include "engine/core/TypeBuilder.h"
#include "engine/render/order/SortingGroup.h"
#include "engine/render/order/SortingLayers.h"

engine::SortingGroup& IRequireOrderAndLayerUpdate::SortingGroup() {
    if (!sortingGroup) sortingGroup = Owner().Get<engine::SortingGroup>();
    if (!sortingGroup) sortingGroup = &Owner().Add<engine::SortingGroup>();
    return *sortingGroup;
}

int IRequireOrderAndLayerUpdate::SortingOrder() { return SortingGroup().sortingOrder; }
void IRequireOrderAndLayerUpdate::SetSortingOrder(int order) { SortingGroup().sortingOrder = order; }
int IRequireOrderAndLayerUpdate::SortingLayerID() { return SortingGroup().sortingLayer; }
void IRequireOrderAndLayerUpdate::SetSortingLayerID(int id) { SortingGroup().sortingLayer = id; }

int IRequireOrderAndLayerUpdate::SortingLayerIdentifier(SpriteLayer layer) {
    static const std::array<int, 3> identifiers{SortingLayers::Number("S_INTERACTIVE"),
                                                SortingLayers::Number("S_DRAGGABLE"), SortingLayers::Number("Default")};
    return identifiers[static_cast<size_t>(layer)];
}

void IRequireOrderAndLayerUpdate::UpdateSorting(int sortingOrder, SpriteLayer sortingLayer) {
    UpdateSorting(sortingOrder, SortingLayerIdentifier(sortingLayer));
}

void IRequireOrderAndLayerUpdate::UpdateSorting(int sortingOrder, int sortingID) {
    SetSortingOrder(sortingOrder);
    SetSortingLayerID(sortingID);
}

void IRequireOrderAndLayerUpdate::Describe(TypeBuilder<IRequireOrderAndLayerUpdate>& type) {
    type.Name("Game", "IRequireOrderAndLayerUpdate");
    type.Base<ZDBehaviour>();
}
template struct Registered<IRequireOrderAndLayerUpdate>;
