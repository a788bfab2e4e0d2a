#pragma once
#include <vector>
#include "engine/animation/AnimationCurve.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/objects/ZDInteractive.h"

/// A sand mould. Taps fill it; one more turns it out: it swings along its curves, leaves a shape on the ground,
/// and swings back empty. The shapes are never saved.
class ZDEFillAndSpawn : public ZDInteractive {
public:
    enum class ReactionType : int32_t { Tap, Extarnal };  // the second: only calls from outside

    Delegate OnSpawned;  // a turn-out begins
    int state = 0;
    std::vector<Ref<SpriteRenderer>> states;  // from empty to full
    ReactionType stateChangeBy = ReactionType::Tap;
    Ref<SceneObject> spawnObject;  // the shape, which is copied
    float spawnPause = 0;          // before it swings back
    ReactionType spawnBy = ReactionType::Tap;
    float animationLength = 1;
    float animationStrength = 1;
    AnimationCurve animationX, animationY;  // its offset from 0 to 1; the shape is made at 0.5
    std::vector<Ref<SpriteRenderer>> animationStates;
    Ref<SceneObject> spawnedObject;  // until the pause is over
    Vec2 oPos{};                     // where the turn-out began

    void AdvanceState();
    void Spawn();              // when it is full, and neither falls nor lies in a socket
    void SetState(int level);  // -1 shows the present one anew
    void SetAnimationState(int frame);
    void Animate(float t);
    void EnableDisable(bool active);  // its physics, and with that its taps
    void SpawnObject();
    void BeforeSave();

protected:
    void Start() override;
    void OnEnabled() override { BeforeSave(); }  // hiding it has cut off a turn-out
    void OnTapped(Object* sender, Vec2 position) override;

private:
    RoutineHandle coSpawn;
    float groundHeight = 0;  // on which it stood when the turn-out began
    float side = 1;          // to which it turns out; -1 is the left one

    Routine YSpawn();
    void TurnToGround();
    void EndTurnOut();
    void ClearSpot(Transform& ground, Vec2 spot);
    void Sort(SceneObject& shape);
    void HandleShapeLeavesPlay(Object* shape);

    static void Describe(TypeBuilder<ZDEFillAndSpawn>& type);
    friend TypeAccess;
};

void Describe(TypeBuilder<ZDEFillAndSpawn::ReactionType>& type);
