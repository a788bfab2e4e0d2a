#include "game/core/objects/PhysicsLayer.h"
#include "engine/physics/Layers.h"
#include "engine/render/order/SortingLayers.h"
#include "engine/scene/frame/StartUp.h"

namespace {
const bool layersFilledAtStart = engine::StartUp::BeforeFirstScene(1000, PhysicsLayer::Fill);
}

void PhysicsLayer::Fill() {
    using engine::Layers;
    Layers::Add(Default, "Default");
    Layers::Add(OnTop, "OnTop");
    Layers::Add(IgnoreRays, "IgnoreRays");
    Layers::Add(Water, "Water");
    Layers::Add(L_INTERACTIVE, "L_INTERACTIVE");
    Layers::Add(L_FLOOR, "L_FLOOR");
    Layers::Add(L_FLOOR_CHARACTER, "L_FLOOR_CHARACTER");
    Layers::Add(L_NON_FLOOR, "L_NON_FLOOR");
    Layers::Add(L_SOCKET, "L_SOCKET");
    Layers::Add(L_SHELF, "L_SHELF");
    Layers::Add(L_DRIVABLE_ZONE, "L_DRIVABLE_ZONE");
    Layers::Add(L_IGNOREBOUNDS, "L_IGNOREBOUNDS");
    Layers::Add(Net, "Net");
    Layers::Add(Light, "Light");
    Layers::KeepApart(engine::LayerMask::Of(L_INTERACTIVE) | engine::LayerMask::Of(L_SOCKET));
    engine::SortingLayers::Fill({"Default", "S_INTERACTIVE", "S_DRAGGABLE"});
}
