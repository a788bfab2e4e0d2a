#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// A statue that opens its eyes when all its jewels are in place, the first time with a bang.
class ZDEPharaohOpeningEyes : public ZDBehaviour {
public:
    Ref<ZDSocket> jewelSocket;
    Ref<AudioClip> explosionSound;
    Ref<Transform> moveThis;  // the open eyes, which show at their parent's origin
    bool hasPlayed = false;
    bool sendItAway = true;

    void CloseEyes();

protected:
    void Start() override;

private:
    void HandleReceive(Object* sender, ZDDraggableObject* draggable);

    static void Describe(TypeBuilder<ZDEPharaohOpeningEyes>& type);
    friend TypeAccess;
};
