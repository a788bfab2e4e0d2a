#pragma once
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/kit/Voice.h"

class ZDClickableObject;

/// A flying broom: it follows the finger that presses it, between four markers, and is heard while somebody rides.
class ZDCWizardTreeRoomBroomEffect : public Component {
public:
    Ref<Transform> left, right, bot, top;
    Ref<AudioClip> broomLoopSound;
    Ref<Transform> socket;  // stored only

protected:
    void Start() override;

private:
    Ref<ZDClickableObject> clickable;
    Kit::Voice ac;
    Vec2 finger{}, grip{};  // where it was in the frame before, and the broom from there

    void HandlePointerDown(Object* sender, Vec2 position);
    void HandlePointerHold(Object* sender, Vec2 position);
    void HandlePointerUp(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCWizardTreeRoomBroomEffect>& type);
    friend TypeAccess;
};
