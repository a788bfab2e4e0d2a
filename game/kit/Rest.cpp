#include "game/kit/Rest.h"
#include "engine/animation/Tweens.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"

static void StopOwnTweens(SceneObject& object) {
    Tweens::Stop(&object);
    for (Transform* child : object.Place().Children())
        if (!child->Owner().Get<ZDDraggableObject>()) StopOwnTweens(child->Owner());
}

void Kit::StopShow(Component& prop) {
    prop.StopRoutines();
    prop.CancelCalls();
    StopOwnTweens(prop.Owner());
}

Kit::Pose Kit::Pose::Of(const Transform* part) {
    return part ? Pose{part->Position(), part->Angles(), part->Scale()} : Pose{};
}

void Kit::Pose::Put(Transform* part) const {
    if (!part) return;
    part->SetPosition(position);
    part->SetAngles(angles);
    part->SetScale(scale);
}
