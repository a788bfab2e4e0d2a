#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// A handle that becomes an axe when all its parts are put into its socket. Held over a log, the axe chops three
/// times, and the `ZDEChoppingWood` in the log falls out. Out of the bin, handle and parts come back one by one.
class ZDEMakeAxe : public ZDBehaviour {
public:
    Ref<Transform> targetPosition;  // the blade; not below the first child, which swings
    Ref<AudioClip> axeOneShot;
    int nrOfComponents = 0;
    Ref<ZDSocket> sock;
    Ref<Sprite> axe;
    Ref<SpriteRenderer> axeSprite;
    bool axeHasBeenMade = false;
    bool hasBeenCalled = false;  // has begun on this log, and must leave it before it begins again

protected:
    void Start() override;

private:
    Ref<ZDDraggableObject> dho;
    Ref<Sprite> handle;  // saved: what `axeSprite` showed before

    void HandleReceive(Object* socket, ZDDraggableObject* part);
    void HoweringOver(Object* sender, Vec2 position);
    void HandlePointerUp(Object* sender, Vec2 position);
    void HandleLeavesPlay(Object* sender);
    void PlaySound();
    void StopChopping();
    void Swing(float angle);
    Routine ChoppingWood(Ref<Transform> log);

    static void Describe(TypeBuilder<ZDEMakeAxe>& type);
    friend TypeAccess;
};
