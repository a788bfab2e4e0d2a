#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// A letter box that a tap opens and shuts. Its first child is the open look, its second the shut one.
/// It always starts shut.
class ZDCWizardMailBox : public ZDBehaviour {
public:
    bool isOpen = false;
    Ref<AudioClip> openSound, closeSound;

protected:
    void Start() override;

private:
    void HandlePointerDown(Object* sender, Vec2 position);
    void SetOpen(bool open);

    static void Describe(TypeBuilder<ZDCWizardMailBox>& type);
    friend TypeAccess;
};
