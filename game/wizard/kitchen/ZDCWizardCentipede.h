#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

struct RoomInformations;

/// A centipede that crawls out at a tap, and is back at its start when the player next enters the kitchen.
class ZDCWizardCentipede : public ZDBehaviour {
public:
    Vec3 startPos, endPos;             // in the world
    std::vector<Ref<Sprite>> sprites;  // of its walk; it rests in the second
    Ref<AudioClip> sound;

protected:
    void Start() override;

private:
    Kit::Voice ac;
    Ref<SpriteRenderer> sr;
    bool isOut = false;

    void HandlePointerDown(Object* sender, Vec2 position);
    void HandleRoomChanged(RoomInformations* room);
    Routine MoveAnimation();
    void AnimationEnded();
    void Rest();

    static void Describe(TypeBuilder<ZDCWizardCentipede>& type);
    friend TypeAccess;
};
