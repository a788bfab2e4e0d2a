#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class ZDCBallRoomSwordShieldAnim;

/// A shield whose tap sets swinging all of its weapons that are at rest.
class ZDCBallRoomShieldPlayAnim : public Component {
public:
    std::vector<Ref<ZDCBallRoomSwordShieldAnim>> animations;

protected:
    void Start() override;

private:
    void ShieldClick_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCBallRoomShieldPlayAnim>& type);
    friend TypeAccess;
};
