#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/identifiers/RSceneObject.h"

/// Bends an arm of two segments, this object and its first child, so that its tip reaches for a target.
/// At angle 0 a segment points right.
class ZDEInverseKinematic : public Component {
public:
    RSceneObject RtargetPos;
    bool invert = false;    // bends the other way
    bool toggleIK = false;  // off: the angles are only worked out
    float d1 = 0, d2 = 0;   // the segments' lengths
    bool outOfRange = false;
    float theta1 = 0, theta2 = 0;  // radians

    Ref<Transform> TargetPos();
    Ref<Transform> Firstchild();
    void UpdateBones();  // looks up the target anew
    void MoveBones();

protected:
    void Start() override;

private:
    Ref<Transform> firstChild, targetPos;

    static void Describe(TypeBuilder<ZDEInverseKinematic>& type);
    friend TypeAccess;
};
