#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDBehaviour.h"

/// A pair of doors that fold toward their outer edges and spread again, whichever is tapped.
class ZDCKingsRoomDoors : public ZDBehaviour, public IFixture {
public:
    bool isClosed = false;  // despite its name, true while they are open
    Ref<AudioClip> kingsRoomSlideCloses, kingsRoomSlideOpen;
    Ref<SceneObject> doorRight, doorLeft;

    int KeptState() const override { return isClosed; }
    void TakeUpState(int) override { ClickableObject_OnPointerDown(nullptr, {}); }

protected:
    void Start() override;

private:
    static constexpr float waitTime = 0.01f;

    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);
    Routine ParticleSystemAnimation();  // moves the doors

    static void Describe(TypeBuilder<ZDCKingsRoomDoors>& type);
    friend TypeAccess;
};
