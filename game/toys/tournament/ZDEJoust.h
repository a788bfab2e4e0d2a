#pragma once
#include <vector>
#include "engine/physics/ColliderLock.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDClickableObject;
class ZDECharacterController;

/// Two horses with a saddle each. When both carry a doll, a tap sends them at each other; the winner is drawn by
/// lot, and they ride back. Meanwhile no finger and no shelf takes the riders. A save ends the duel.
class ZDEJoust : public ZDBehaviour {
public:
    Ref<AudioClip> horseWhining, horseRun, horseImpact;
    Ref<Transform> leftHorse, leftImpactPlace;
    Ref<ZDSocket> leftHorseSocket;
    Ref<Transform> rightHorse, rightImpactPlace;
    Ref<ZDSocket> rightHorseSocket;
    Ref<ZDClickableObject> joust;
    Vec3 endLeftGlobal, endRightGlobal;  // the horses' homes in the world; left out: where they stand at first
    Ref<SpriteRenderer> leftWinner, rightWinner;

    void DuelHandler(Object* sender, Vec2 position);
    void LeftReceive(Object* sender, ZDDraggableObject* draggable);
    void RightReceive(Object* sender, ZDDraggableObject* draggable);
    void LeftRemove(Object* sender, ZDDraggableObject* draggable);
    void RightRemove(Object* sender, ZDDraggableObject* draggable);
    void DisableEnableBoxColliders(bool setActive);  // by which fingers take the riders
    static int NumbersOfArmory(const Transform& horse);

protected:
    void Start() override;

private:
    struct Duellist {
        Ref<ZDDraggableObject> rider;
        ColliderLock lock;
    };
    std::vector<Duellist> duellists;  // empty between duels

    bool IsDuel() { return !duellists.empty(); }
    Routine Moving();
    void HangBeside(SpriteRenderer& banner, float wanted);
    Routine FadeOut(Ref<SpriteRenderer> winner);
    void Clash();
    void Dismount(ZDDraggableObject* rider);
    void EndDuel();
    void HideBanners();
    void Rest();

    static void Describe(TypeBuilder<ZDEJoust>& type);
    friend TypeAccess;
};
