#pragma once
#include "game/core/objects/ZDInteractive.h"

/// A curtain that grows and shrinks by a step with every move of the finger on it. Its clickable must not act as
/// background.
class ZDECurtainSliding : public ZDInteractive {
public:
    bool isLeft = true;  // widens when the finger moves to the left, else to the right
    float speed = 0.05f;
    float minFloat = 0.2f, maxFloat = 1;  // of the x scale
    float yScale = 1;
    Ref<SceneObject> barrier;  // there while the curtain is rather drawn than open

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerDrag(Object* sender, Vec2 position) override;

private:
    Vec2 lastMousePosition{};

    static void Describe(TypeBuilder<ZDECurtainSliding>& type);
    friend TypeAccess;
};
