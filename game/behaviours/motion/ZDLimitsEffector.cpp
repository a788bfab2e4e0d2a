#include "game/behaviours/motion/ZDLimitsEffector.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"

void ZDLimitsEffector::TriggerBegan(Collider& own, Collider& other) { TriggerStays(own, other); }

void ZDLimitsEffector::TriggerStays(Collider&, Collider& other) {
    if (Ref<Body> body = other.Owner().Above<Body>())
        body->SetVelocity({body->Velocity().x * 0.4f, body->Velocity().y});
}

void ZDLimitsEffector::Describe(TypeBuilder<ZDLimitsEffector>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDLimitsEffector");
    type.Base<Component, ContactReceiver>();
}
template struct Registered<ZDLimitsEffector>;
