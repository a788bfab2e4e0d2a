#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDEFire;

/// A spit over a fire place. The fire belongs to the fire-making plank: it stays here when the plank is dropped in,
/// roasts what is on the spit, and goes back to the plank, cold, 15 s after the last wood was added.
class ZDECookHam : public ZDBehaviour {
public:
    Ref<ZDSocket> firePlace;
    Ref<ZDSocket> hamPlace;
    Ref<SceneObject> plank;
    Ref<ZDEFire> fire;  // found in play

    bool IsBurning() const;
    static bool Keeps(const SceneObject& flames);  // under the spit while they burn, whoever else wants them
    void KillFire();

protected:
    void Start() override;

private:
    void FirePlaceReiceve(Object* socket, ZDDraggableObject* draggable);
    void HamPlaceReiceve(Object* socket, ZDDraggableObject* draggable);
    void HamPlaceRemoved(Object* socket, ZDDraggableObject* draggable);
    void Burn();
    Routine CookHam(Ref<ZDDraggableObject> ham);

    static void Describe(TypeBuilder<ZDECookHam>& type);
    friend TypeAccess;
};
