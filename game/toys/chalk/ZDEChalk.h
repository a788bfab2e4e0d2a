#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/toys/chalk/ZDEBlackboard.h"

/// A chalk or sponge on the ledge of a blackboard. A tap makes it the board's tool, and it hops; a finger that takes it
/// along draws with it at once. Its origin is its tip. The tool that the board's `mainChalk.obj` names draws without
/// having been touched.
class ZDEChalk : public ZDInteractive {
public:
    Ref<ZDEBlackboard> board;
    ZDEBlackboard::Chalk chalk;
    Ref<SceneObject> glow;  // shown while it is the board's tool

    Ref<SpriteRenderer> Sprite() const { return sprite; }
    void HandleClick(Object* sender, Vec2 position);
    Routine Animate();

protected:
    void Start() override;

private:
    Ref<SpriteRenderer> sprite;
    Ref<ZDClickableObject> click;
    Vec3 oRot;     // world angles at rest
    float oY = 0;  // world height at rest
    bool isCarried = false, isWriting = false;

    void Carry(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDEChalk>& type);
    friend TypeAccess;
};
