#include "game/behaviours/switches/ZDEForceClick.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"

Ref<Body> ZDEForceClick::Rigid() {
    if (!_rigid && !Fill(_rigid)) Log::Error("ZDEForceClick: " + Owner().name + " has no 2D rigid body", this);
    return _rigid;
}

void ZDEForceClick::OnPointerDown(Object*, Vec2) {
    Ref<Body> body = Rigid();
    if (!body) return;
    if (addTorque) body->AddTorque(torque, ForceMode::Impulse);
    else body->AddForce(force, ForceMode::Impulse);
}

void ZDEForceClick::Describe(TypeBuilder<ZDEForceClick>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEForceClick");
    type.Base<ZDInteractive>();
    type.Field("addTorque", &ZDEForceClick::addTorque);
    type.Field("torque", &ZDEForceClick::torque);
    type.Field("force", &ZDEForceClick::force);
}
template struct Registered<ZDEForceClick>;
