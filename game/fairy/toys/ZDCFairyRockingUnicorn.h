#pragma once
#include "game/core/sockets/ZDResponse.h"
#include "game/kit/Voice.h"

class ZDDraggableObject;
class ZDEInstantiateParticleSystem;
class ZDSocket;
struct RoomInformations;

/// A rocking unicorn that rocks, sparkles and neighs while somebody sits on it and the kids' room is shown.
class ZDCFairyRockingUnicorn : public ZDResponse {
public:
    Ref<ZDSocket> unicornSocket;
    Ref<ZDSocket> rearSocket;  // none: it carries only one
    Ref<SceneObject> unicorn;  // what rocks, with the seats below it
    Ref<ZDEInstantiateParticleSystem> hornPos;
    Vec2 defaultPos{};        // of `unicorn` in its parent, where it rests
    Ref<AudioClip> sound;     // loops
    Ref<AudioClip> sp1, sp2;  // take turns

    void StopRide();

protected:
    void Start() override;

private:
    Kit::Voice ac, ps1, ps2;

    int Riders() const;
    void UnicornSocket_OnReceivedObject(Object* sender, ZDDraggableObject* draggable);
    void UnicornSocket_OnRemovedObject(Object* sender, ZDDraggableObject* draggable);
    void Instance_onRoomChanged(RoomInformations* info);
    void Zdcontr_OnBecameVisible(Object* sender);
    void StartRide();
    void Silence();
    Routine SetAndGo();
    Routine Shoot();

    static void Describe(TypeBuilder<ZDCFairyRockingUnicorn>& type);
    friend TypeAccess;
};
