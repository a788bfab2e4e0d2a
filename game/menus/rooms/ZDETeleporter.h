#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDAudioController;
class ZDClickableObject;
class ZDSocket;
struct RoomInformations;

/// A pod that sends whoever sits in it to a socket in another room, and the camera after them. A second press
/// of its button calls the trip off, and so does a save.
class ZDETeleporter : public ZDBehaviour {
public:
    Ref<ZDSocket> spacePodInteriorSock;
    Ref<Transform> sprites;  // a child for each destination: its sign, and below it arrival socket and room navigator
    Ref<ZDClickableObject> teleporterClick;
    float animSpeed = 0.1f;           // seconds a frame
    Ref<Transform> animationSprites;  // its children are the frames
    Ref<ZDClickableObject> left, right;
    int32_t curr = 0;
    Ref<AudioClip> teleportSound;
    bool animationIsPlaying = false;

protected:
    void Start() override;

private:
    Ref<ZDAudioController> ac;

    bool IsLeaving() { return animationIsPlaying; }
    SceneObject& Destination() const;
    void Select(int step);
    void HandleLeftDown(Object* sender, Vec2 position) { Select(-1); }
    void HandleRightDown(Object* sender, Vec2 position) { Select(1); }
    void HandleTeleport(Object* sender, Vec2 position);
    void SetOccupantTouchable(bool touchable);
    void DisableAllAnimation();
    void RoomChanged(RoomInformations* room);
    void Cancel();
    Routine PlayAnimation();
    Routine YFinishStoredTrip();
    void Finish();

    static void Describe(TypeBuilder<ZDETeleporter>& type);
    friend TypeAccess;
};
