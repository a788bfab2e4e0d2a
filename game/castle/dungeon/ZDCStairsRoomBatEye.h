#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Eyes that look out of the dark now and then.
class ZDCStairsRoomBatEye : public Component {
public:
    Ref<SceneObject> batEye;

protected:
    void Start() override;

private:
    Routine YPeep();

    static void Describe(TypeBuilder<ZDCStairsRoomBatEye>& type);
    friend TypeAccess;
};
