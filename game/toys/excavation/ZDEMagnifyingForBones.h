#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"

class ZDEDinoBones;

/// A magnifying glass. While its origin, the lens, is held over a buried bone, the clean bone shines through the mud.
class ZDEMagnifyingForBones : public ZDInteractive {
public:
    Ref<Material> mat;  // of the silhouettes
    Ref<AudioClip> foundSound;
    bool hasFound = false;

    void SetAllShaderInactive();

protected:
    void Start() override;
    void OnDestroyed() override;
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;

private:
    struct Silhouette {
        Ref<ZDEDinoBones> bone;
        Ref<SceneObject> copy;  // only a picture, so that no look-up mistakes it for the bone
    };
    std::vector<Silhouette> shaders;

    Ref<SceneObject> SilhouetteUnderLens();

    static void Describe(TypeBuilder<ZDEMagnifyingForBones>& type);
    friend TypeAccess;
};
