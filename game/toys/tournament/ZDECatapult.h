#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"

/// At a press its arm swings through its frames once, and what lies in the bucket flies off to the right.
class ZDECatapult : public ZDInteractive {
public:
    int throwingState = 0;                     // the frame at which the load leaves
    std::vector<Ref<SceneObject>> animations;  // the frames; the first is the rest
    std::vector<Ref<Transform>> socketPos;     // where the bucket is in each
    float frameSpeed = 0.1f;
    Ref<ZDSocket> rockPos;  // the bucket
    bool isPlaying = false;
    Ref<AudioClip> catapultSound;

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Routine YLaunch();
    void ShowFrame(int frame);
    void Throw();
    void Rest();

    static void Describe(TypeBuilder<ZDECatapult>& type);
    friend TypeAccess;
};
