#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// A small fish that swims to and fro between x 0 and 0.8 of its parent, each time to another height.
/// Its picture looks to the right.
class ZDCTwinsRoomFish : public ZDBehaviour {
public:
    bool redFish = false;  // sets out to the right

    void IncreaseSpeed();  // for a few frames: only a crossing that begins in them is faster
    void FlipFish(bool flipLeft);

protected:
    void Start() override;

private:
    static constexpr float speed0 = 0.3f;

    bool isRight = false;  // the side that it sets out from
    float speed = speed0;

    void MoveFish();
    void GoLeft();
    void GoRight();
    void SwimTo(float x, void (ZDCTwinsRoomFish::*onArrival)());
    void CalculateFalseLeft();
    void CalculateFalseRight();
    Routine YCalmDown();

    static void Describe(TypeBuilder<ZDCTwinsRoomFish>& type);
    friend TypeAccess;
};
