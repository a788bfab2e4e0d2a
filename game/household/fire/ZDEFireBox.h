#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"

class ZDSocket;

/// The glass case of an extinguisher. Each tap cracks it further; the last one breaks it for good, the shards fall
/// and fade, and fingers can take what is inside.
class ZDEFireBox : public ZDInteractive {
public:
    Ref<AudioClip> tapSound;
    Ref<AudioClip> breakSound;       // of the third tap, however many pictures there are
    Ref<EdgeCollider> selfCollider;  // a ledge, on once the glass has gone
    Ref<ZDSocket> socket;
    Ref<Transform> windowsStates;  // its children are the glass, from whole to most cracked
    std::vector<Ref<SceneObject>> glassShards;
    bool canBreak = true;
    int32_t curr = 0;

    void ChangeWindowState();
    void FadeAway();
    void Simulate();

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    void Break();
    Routine YFade();

    static void Describe(TypeBuilder<ZDEFireBox>& type);
    friend TypeAccess;
};
