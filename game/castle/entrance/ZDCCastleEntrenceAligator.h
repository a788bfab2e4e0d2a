#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/core/math/Vec3.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Swims from end to end of the moat, rests and turns. A tap makes it dive and come up a little further on.
/// Its picture looks to the left. It swims at a local z of about 32000, which its parent may take back.
class ZDCCastleEntrenceAligator : public Component {
public:
    Ref<AudioClip> outdoorsCrocodileClick;

protected:
    void Start() override;

private:
    Ref<SpriteRenderer> aligatorSprite;
    Vec3 newPos;  // where the dive or the rise ends
    bool moveLeft = false;

    void AligatorClick_OnPointerDown(Object* sender, Vec2 position);
    void AligatorMovemen();
    void ChangeMovement();
    void AligatorHide();
    void GetXposAndSet();
    void GetXposAndSet2();
    float Ahead() const;
    Routine Wait(float seconds);
    Routine FinishWait(float seconds);

    static void Describe(TypeBuilder<ZDCCastleEntrenceAligator>& type);
    friend TypeAccess;
};
