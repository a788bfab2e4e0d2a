#pragma once
#include <vector>
#include "engine/physics/ColliderLock.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"

/// Sticks to the body part of a doll or pet over which it is let go, until it is picked up or falls. Each part holds
/// one such thing: a newcomer pushes the other off.
class ZDEOnHoverUpAttach : public ZDInteractive {
public:
    std::vector<SensitiveType> hoverTags;  // of the parts that it sticks to
    Vec2 offset{};                         // with `z`, its place in the part
    float z = 0;
    bool setParentBoxCollider = false;  // the part notices nothing else meanwhile
    Ref<AudioClip> clip;
    DelegateHovering OnAttach;
    Delegate OnDetach;

    void Attach(ZDHovering* hover);
    void Detach();  // it stays a child of the part: whoever takes it moves it
    void DetachAndDrop();

protected:
    bool attached = false;

    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnOverHoverUp(Object* sender, ZDHovering* hover) override;
    void OnAir(Object* sender) override;

private:
    Ref<Body> myRigidBody2D;
    ColliderLock mouthBoxCollider;

    bool SticksTo(const ZDHovering& hover) const;
    bool StaysThere(ZDSocket* socket);
    void LockPart();
    void HandleLeavesPlay(Object* sender);

    static void Describe(TypeBuilder<ZDEOnHoverUpAttach>& type);
    friend TypeAccess;
};
