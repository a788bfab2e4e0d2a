#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

/// Flips the sprites of one renderer on a timer: forward and back, or in a circle. Unlike the animations of
/// whole objects it shows its first sprite one step late, and reports the end together with the last one.
class ZDESpriteAnimation : public ZDBehaviour {
public:
    Delegate onEndAnim;  // of a forward run
    Ref<SpriteRenderer> spriteRenderer;
    std::vector<Ref<Sprite>> sprites;
    float frameSpeed = 0.1f;  // seconds between two steps
    bool loop = false;
    bool circularPlay = false;
    bool playFromStart = false;
    int index = 0;  // the sprite that the next step shows
    bool isPlaying = false;
    bool inverse = false;

    bool IsPlaying() const { return isPlaying; }
    void PlayAnimation();  // while it plays, this adds a second timer: it gets faster
    void StopAnimation();
    void ResetAnimation();  // shows the first sprite; `index` stays
    void StopLooping();
    void GoNext();

protected:
    void Start() override;

private:
    void ShowSprite(int number);
    Routine YStopLoopingLater();

    static void Describe(TypeBuilder<ZDESpriteAnimation>& type);
    friend TypeAccess;
};
