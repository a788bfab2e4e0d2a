#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDBehaviour.h"

/// A hatch in a desk that a tap slides down or up. It stands in the fixed part of its room.
class ZDCVillageDeskDoor : public ZDBehaviour, public IFixture {
public:
    Ref<AudioClip> sound;

    int KeptState() const override { return isOpen; }
    void TakeUpState(int) override { HandlePointerDown(nullptr, {}); }

protected:
    void Start() override;

private:
    bool isOpen = false;

    void HandlePointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCVillageDeskDoor>& type);
    friend TypeAccess;
};
