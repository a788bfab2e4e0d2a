#pragma once
#include "game/core/objects/ZDInteractive.h"

class ObjectUniqueTag;

/// A chest that a tap opens for good, by unlocking its tag: a hidden lock on the same tag lets the treasure out.
/// It keeps no state of its own, so it needs no place in the saves.
class TreasureChest : public ZDInteractive {
public:
    Ref<ObjectUniqueTag> objectTag;
    Ref<SceneObject> shut, open;  // its two looks
    Ref<AudioClip> openSound;

    void Open();

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    void ShowState(bool isOpen);

    static void Describe(TypeBuilder<TreasureChest>& type);
    friend TypeAccess;
};
