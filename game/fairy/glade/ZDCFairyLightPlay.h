#pragma once
#include <vector>
#include "engine/core/math/Color.h"
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDClickableObject;

/// A chain of coloured bulbs. Each press of the green button starts the next of four endless shows; the red one ends
/// it.
class ZDCFairyLightPlay : public ZDBehaviour, public IFixture {
public:
    Ref<ZDClickableObject> buttonOn, buttonOff;
    Ref<Sprite> greenOn, greenOff, redOn, redOff;
    std::vector<Ref<SceneObject>> lightBulbs;   // each holds a sprite, and may hold sparkles
    std::vector<Color> defaultLightBulbColors;  // taken from the sprites at the start
    Ref<AudioClip> sound;
    int animationInt = 0;  // the next show

    int KeptState() const override { return show; }
    void TakeUpState(int) override;

protected:
    void Start() override;

private:
    struct Bulb {
        Ref<SceneObject> object;
        Ref<SpriteRenderer> sprite;
        Ref<ParticleSystem> sparkles;
    };
    std::vector<Bulb> bulbs;         // those that have a sprite
    int show = 0;                    // that runs, counted from 1; 0 when it is dark
    std::vector<Color> changeColor;  // their present colours: the first show passes them along the chain
    Kit::Voice ac;

    void SetAllDefaultColor();
    void ResetAllColors();
    void SetToStateAllSpriteRenderer(bool state);
    void ShowButtons(bool on);
    void ButtonOn_OnPointerDown(Object* sender, Vec2 position);
    void ButtonOff_OnPointerDown(Object* sender, Vec2 position);

    void Light(size_t bulb, float brightness, bool rising);
    Routine FadeEvery(size_t first, size_t step, bool rising, float seconds);
    Routine SwapColors();
    Routine SecondBulbsLightUp();
    Routine SortingLightUp();
    Routine BothEndingLightUp();

    static void Describe(TypeBuilder<ZDCFairyLightPlay>& type);
    friend TypeAccess;
};
