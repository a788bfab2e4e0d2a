#include "game/household/treats/Filling.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/spawners/Stocks.h"

void Filling::Bake(Ref<ZDDraggableObject>& filling, SceneObject& food) {
    if (!filling || filling->Place().Parent() == &food.Place()) return;
    filling = Stocks::Another(filling->Owner(), &food).Get<ZDDraggableObject>();
    filling->SetActive(false);
}

Ref<ZDDraggableObject> Filling::Serve(const ZDDraggableObject& filling) {
    Ref<ZDDraggableObject> served = Stocks::Another(filling.Owner(), nullptr).Get<ZDDraggableObject>();
    served->Place().SetScale({1, 1, 1});
    served->SetActive(true);  // asleep it would not hear that it is put on
    return served;
}
