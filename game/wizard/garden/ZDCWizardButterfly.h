#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// A butterfly that claps its wings four times at a tap.
class ZDCWizardButterfly : public ZDBehaviour {
public:
    Ref<SceneObject> normal, closed;
    Ref<AudioClip> sound;

protected:
    void Start() override;

private:
    void ShowClosed(bool isClosed);
    void HandlePointerDown(Object* sender, Vec2 position);
    Routine Clap();

    static void Describe(TypeBuilder<ZDCWizardButterfly>& type);
    friend TypeAccess;
};
