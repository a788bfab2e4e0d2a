#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDClickableObject;

/// Shows one object of a list at a time. Two arrows slide it out and its neighbour in.
class ZDEScroller : public ZDBehaviour {
public:
    Delegate OnReachedLeftEnd;   // the left arrow was pressed, and the list goes no further
    Delegate OnReachedRightEnd;  // the right arrow was pressed, and the list goes no further
    Delegate OnScroll;           // a slide starts
    Ref<ZDClickableObject> rightButton;
    Ref<ZDClickableObject> leftButton;
    float slideDistance = 0;
    float slideTime = 0;  // 0 stands for 0.1 seconds
    std::vector<Ref<SceneObject>> objects;
    Ref<AudioClip> dressChangeSound;  // only stored
    bool loop = false;
    int32_t activeSet = 0;  // the index of the one that shows
    Ref<AudioClip> scrollSound;
    float scrollVolume = 0;

protected:
    void Start() override;
    void OnDisabled() override;

private:
    Ref<SceneObject> next, current;
    int nextSet = 0;
    Vec3 shownAt;  // in the world
    bool disableInput = false;

    int LoopCheck(int index) const;
    void HandleRight(Object* sender, Vec2 position);
    void HandleLeft(Object* sender, Vec2 position);
    void Scroll(int step, Delegate& reachedEnd);
    Routine YSlide(float distance);
    void Arrive();
    void Rest();

    static void Describe(TypeBuilder<ZDEScroller>& type);
    friend TypeAccess;
};
