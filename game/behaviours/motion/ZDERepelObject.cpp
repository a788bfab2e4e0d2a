#include "game/behaviours/motion/ZDERepelObject.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDGameManager.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"

void ZDERepelObject::Wake() {
    Owner().SetLayer(PhysicsLayer::L_NON_FLOOR);
    Measure();
}

void ZDERepelObject::Measure() {
    Ref<PolygonCollider> region = Owner().Get<PolygonCollider>();
    if (!region || region->Paths().empty() || region->Paths().front().empty()) return;
    region->SetTrigger(true);
    auto [left, right] = std::ranges::minmax(region->Paths().front(), {}, &Vec2::x);
    xMin = Place().WorldPosition().x + left.x;
    xMax = Place().WorldPosition().x + right.x;
    xMid = xMin + (xMax - xMin) / 2;
}

void ZDERepelObject::TriggerBegan(Collider& own, Collider& other) { TriggerStays(own, other); }

void ZDERepelObject::TriggerStays(Collider&, Collider& other) {
    if (interactive) Measure();
    if (other.Owner().Layer() != PhysicsLayer::L_INTERACTIVE) return;
    Ref<ZDGameManager> game = ZDGameManager::Instance();
    if (game && game->gameCamera && ZDUtilities::IsChildOf(other, *game->gameCamera)) return;
    Ref<ZDDraggableObject> thing = other.Owner().Get<ZDDraggableObject>();
    if (!thing || thing->HaveASocketParent() || Kit::Contains(excludeDraggables, thing)) return;
    float x = thing->WorldPositionX();
    thing->SetWorldPositionX(x + ((x > xMid ? xMax : xMin) - xMid) * power);
}

void ZDERepelObject::Describe(TypeBuilder<ZDERepelObject>& type) {
    using Self = ZDERepelObject;
    type.Name("Game", "Zandrel.Extensions.ZDERepelObject");
    type.Base<Component, ContactReceiver>();
    type.Field("power", &Self::power);
    type.Field("interactive", &Self::interactive);
    type.Field("affectDraggables", &Self::affectDraggables);
    type.Field("excludeDraggables", &Self::excludeDraggables);
    type.Field("xMid", &Self::xMid);
    type.Field("xMin", &Self::xMin);
    type.Field("xMax", &Self::xMax);
}
template struct Registered<ZDERepelObject>;
