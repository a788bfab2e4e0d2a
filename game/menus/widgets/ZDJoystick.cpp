#include "game/menus/widgets/ZDJoystick.h"
#include <algorithm>
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Fingers.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UIRectangle.h"

void ZDJoystick::Start() { target = joystick->Place().WorldPosition(); }

void ZDJoystick::Update() {
    Vec2 middle = Place().WorldPosition();
    if (pointerID == NotHeld) {
        joystick->Place().SetWorldPosition({target, 0});
        target += (middle - target) * (6 * Clock::FrameTime);
        return;
    }
    const Finger* finger = Fingers::Find(pointerID);
    Vec2 pull = Canvas::ToWorld(Owner(), finger ? finger->position : Vec2{}) - middle;
    target += (middle + pull.Normalized() * std::min(pull.Length(), radius) - target) * (12 * Clock::FrameTime);
    joystick->Place().SetWorldPosition({target, 0});

    float share = (target - middle).Length() / radius;
    dragged.Raise({(target - middle).Normalized() * (share * share), 0});
}

void ZDJoystick::Describe(TypeBuilder<ZDJoystick>& type) {
    type.Name("Game", "Zandrel.Core.ZDJoystick");
    type.Base<Component, IPointerDown, IPointerUp>();
    type.Requires<UIRectangle>();
    type.Field("joystick", &ZDJoystick::joystick);
    type.Field("radius", &ZDJoystick::radius);
    type.Event("dragged", &ZDJoystick::dragged);
}
template struct Registered<ZDJoystick>;
