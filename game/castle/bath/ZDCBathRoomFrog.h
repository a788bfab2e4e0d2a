#pragma once
#include <vector>
#include "engine/core/math/Color.h"
#include "game/core/objects/ZDInteractive.h"

/// A frog that croaks small bubbles at a tap. A long press fills it with air, and at the next press it blows a big
/// bubble, which grows for as long as the finger stays. Its clickable must not act as background.
class ZDCBathRoomFrog : public ZDInteractive {
public:
    Ref<AudioClip> acFrog;
    Ref<SceneObject> bubble;     // blueprint of the small bubbles' effect
    Ref<Transform> parent;       // of that effect
    Ref<Transform> mouth;        // parent of the big bubbles
    Ref<SceneObject> bigBubble;  // their blueprint
    std::vector<Color> color;    // they take one of the first four

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;

private:
    static constexpr float tapTime = 0.3f;

    bool wasBeingHeld = false;    // this press has blown a bubble
    Ref<SceneObject> tempBubble;  // the one at its mouth
    bool push = false;            // it is full of air
    double startTime = 0;

    void Croak();
    void StartZigZag();

    static void Describe(TypeBuilder<ZDCBathRoomFrog>& type);
    friend TypeAccess;
};
