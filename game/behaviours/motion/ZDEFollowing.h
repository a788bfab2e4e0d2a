#pragma once
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/ZDBehaviour.h"

/// Keeps its object at the place and angle of another, without being its child.
class ZDEFollowing : public ZDBehaviour {
public:
    RComponent followSceneObject;  // a transform

protected:
    void Update() override;

private:
    static void Describe(TypeBuilder<ZDEFollowing>& type);
    friend TypeAccess;
};
