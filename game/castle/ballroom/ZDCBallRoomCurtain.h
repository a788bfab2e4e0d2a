#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/objects/IFixture.h"

class ZDCBallRoomRope;

/// A stage curtain that rises and falls at a tap on its rope. It begins closed.
class ZDCBallRoomCurtain : public Component, public IFixture {
public:
    Ref<SceneObject> ropeGo;  // with a clickable and a ZDCBallRoomRope
    Ref<AudioClip> mainRoomCurtain;
    Ref<SceneObject> curtain;

    int KeptState() const override { return curtainOpened; }
    void TakeUpState(int) override { Ropeclick_OnPointerDown(nullptr, {}); }

protected:
    void Start() override;

private:
    Ref<ZDCBallRoomRope> ropeAnimation;
    bool curtainOpened = false;

    void Ropeclick_OnPointerDown(Object* sender, Vec2 position);
    void OpenCurtain();
    void CloseCurtain();
    void MoveCurtain(float height);

    static void Describe(TypeBuilder<ZDCBallRoomCurtain>& type);
    friend TypeAccess;
};
