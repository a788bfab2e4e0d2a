#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

/// A snake that rises from its basket at one tap and sinks back at the next. Taps on the way do not turn it round.
class ZDCTwinsRoomSnake : public ZDInteractive, public IFixture {
public:
    Ref<SceneObject> snake;
    Ref<AudioClip> snakeAppearsSound;

    int KeptState() const override { return isUp != isMoving; }  // where it will be
    void TakeUpState(int) override { OnPointerDown(nullptr, {}); }

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Voice ac;
    bool hasSounded = false;  // since it last sank
    bool isUp = false;
    bool isMoving = false;

    void UpSnake();
    void DownSnake();
    void MoveSnake(float height, float size);
    void IsUp();

    static void Describe(TypeBuilder<ZDCTwinsRoomSnake>& type);
    friend TypeAccess;
};
