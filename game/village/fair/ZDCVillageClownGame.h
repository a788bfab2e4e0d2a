#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDClickSpawner;
class ZDDraggableObject;
class ZDSocket;

/// A clown whose balloon swells under the water gun's jet until it bursts. Then he rises with a present, and sinks
/// back when that is taken.
class ZDCVillageClownGame : public ZDBehaviour {
public:
    Ref<Transform> balloon;                  // its scale is its filling: full above 1
    std::vector<Ref<Sprite>> balloonStates;  // whole, then three frames of the burst
    Ref<AudioClip> inflateSound, popSound, movingSound;

    void FillBalloon();  // one frame of the jet
    void StopSound();

protected:
    void Start() override;

private:
    Ref<SpriteRenderer> balloonSr;
    Ref<ZDSocket> toySocket;
    Ref<ZDClickSpawner> spawner;
    bool blewUp = false;  // from the burst until he is down again
    Kit::Voice inflateAc;

    Routine BlowUpBalloon();
    void GivePresent();
    void HandleRemovedObject(Object* sender, ZDDraggableObject* draggable);
    void PresentTaken();
    void FillableAgain();

    static void Describe(TypeBuilder<ZDCVillageClownGame>& type);
    friend TypeAccess;
};
