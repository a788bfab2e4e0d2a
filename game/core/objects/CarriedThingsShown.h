#pragma once
#include "engine/core/LentList.h"
#include "game/core/Engine.h"

class ZDDraggableObject;

/// What a finger carries takes no part in the physics: it pushes nothing, and whoever looks about does not find it.
/// While this lives it is found as if it stood there, so that it takes what another finger brings.
class CarriedThingsShown {
public:
    /// The viewer does not find itself. With `counts`, only those are shown.
    explicit CarriedThingsShown(const ZDDraggableObject* viewer, bool (*counts)(const ZDDraggableObject&) = nullptr);
    ~CarriedThingsShown();
    CarriedThingsShown(const CarriedThingsShown&) = delete;
    CarriedThingsShown& operator=(const CarriedThingsShown&) = delete;

private:
    LentList<Ref<ZDDraggableObject>> shown;
};
