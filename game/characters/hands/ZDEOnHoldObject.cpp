#include "game/characters/hands/ZDEOnHoldObject.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Objects.h"

void ZDEOnHoldObject::Start() {
    if (myObject) return Kit::Hide(myObject);
    Log::Info(Owner().name + "ZDEOnHoldObject has no myObject!", this);
    SetEnabled(false);
}

void ZDEOnHoldObject::OnPointerDown(Object*, Vec2) { Kit::Show(myObject); }
void ZDEOnHoldObject::OnPointerUp(Object*, Vec2) { Kit::Hide(myObject); }

void ZDEOnHoldObject::Describe(TypeBuilder<ZDEOnHoldObject>& type) {
    type.Name("Game", "Zandrel.Custom.ZDEOnHoldObject");
    type.Base<ZDInteractive>();
    type.Field("myObject", &ZDEOnHoldObject::myObject);
}
template struct Registered<ZDEOnHoldObject>;
