#include "game/castle/ballroom/ZDCBallRoomShieldPlayAnim.h"
#include "engine/core/TypeBuilder.h"
#include "game/castle/ballroom/ZDCBallRoomSwordShieldAnim.h"
#include "game/kit/Taps.h"

void ZDCBallRoomShieldPlayAnim::Start() { Kit::OnTap(this, &ZDCBallRoomShieldPlayAnim::ShieldClick_OnPointerDown); }

void ZDCBallRoomShieldPlayAnim::ShieldClick_OnPointerDown(Object*, Vec2) {
    for (const Ref<ZDCBallRoomSwordShieldAnim>& weapon : animations)
        if (weapon && weapon->AllowToClick()) weapon->playAnim();
}

void ZDCBallRoomShieldPlayAnim::Describe(TypeBuilder<ZDCBallRoomShieldPlayAnim>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCBallRoomShieldPlayAnim");
    type.Base<Component>();
    type.Field("animations", &ZDCBallRoomShieldPlayAnim::animations);
}
template struct Registered<ZDCBallRoomShieldPlayAnim>;
