#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Makes the lasting popups in a game that was started past the boot scene, which otherwise brings them.
class PopupsWithoutBoot : public Component {
protected:
    void Start() override;

private:
    Ref<SceneObject> popups;  // the blueprint

    static void Describe(TypeBuilder<PopupsWithoutBoot>& type);
    friend TypeAccess;
};
