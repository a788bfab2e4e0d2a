#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDBehaviour.h"

/// A letter box that a tap opens and shuts. Its first child is the open look, its second the shut one.
class ZDCWizardMailBox : public ZDBehaviour, public IFixture {
public:
    bool isOpen = false;
    Ref<AudioClip> openSound, closeSound;

    int KeptState() const override { return isOpen; }
    void TakeUpState(int) override { HandlePointerDown(nullptr, {}); }

protected:
    void Start() override;

private:
    void HandlePointerDown(Object* sender, Vec2 position);
    void SetOpen(bool open);

    static void Describe(TypeBuilder<ZDCWizardMailBox>& type);
    friend TypeAccess;
};
