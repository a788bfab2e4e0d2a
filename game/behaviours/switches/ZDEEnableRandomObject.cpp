#include "game/behaviours/switches/ZDEEnableRandomObject.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/kit/Lists.h"

void ZDEEnableRandomObject::Start() { Randomize(); }

void ZDEEnableRandomObject::OnPointerDown(Object*, Vec2) { Randomize(); }

void ZDEEnableRandomObject::Randomize() {
    Ref<Transform> holder = enableChild.GetTarget<Transform>();
    if (!holder) return;
    for (Transform* child : holder->Children()) child->SetPosition({0, 1000, 0});
    if (Transform* shown = Kit::AnyOf(holder->Children())) shown->SetPosition({});
}

int ZDEEnableRandomObject::EnableChild() const {
    if (Ref<Transform> holder = enableChild.GetTarget<Transform>())
        for (Transform* child : holder->Children())
            if (child->Position().y == 0) return child->Index();
    return -1;
}

void ZDEEnableRandomObject::Describe(TypeBuilder<ZDEEnableRandomObject>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEEnableRandomObject");
    type.Base<ZDInteractive>();
    type.Field("enableChild", &ZDEEnableRandomObject::enableChild);
    type.Method("Randomize", &ZDEEnableRandomObject::Randomize);
    type.Method("EnableChild", &ZDEEnableRandomObject::EnableChild);
}
template struct Registered<ZDEEnableRandomObject>;
