#include "game/village/workshop/ZDCVillageCycleThroughSceneObjects.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Lists.h"
#include "game/kit/Taps.h"

void ZDCVillageCycleThroughSceneObjects::Start() {
    clickable = Owner().Get<ZDClickableObject>();
    Kit::OnTap(this, &ZDCVillageCycleThroughSceneObjects::HandlePointerDown);
}

void ZDCVillageCycleThroughSceneObjects::HandlePointerDown(Object*, Vec2) {
    index = Kit::Wrapped(index + 1, Kit::Count(array));
    Kit::FlipBook(array).Show(index);
}

void ZDCVillageCycleThroughSceneObjects::Describe(TypeBuilder<ZDCVillageCycleThroughSceneObjects>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCVillageCycleThroughSceneObjects");
    type.Base<Component>();
    type.Field("clickable", &ZDCVillageCycleThroughSceneObjects::clickable);
    type.Field("array", &ZDCVillageCycleThroughSceneObjects::array);
    type.Field("index", &ZDCVillageCycleThroughSceneObjects::index);
}
template struct Registered<ZDCVillageCycleThroughSceneObjects>;
