#pragma once
#include <vector>
#include "engine/core/math/Color.h"
#include "game/core/objects/ZDInteractive.h"

/// A lever, its first child, that swings over at each tap and gives a bed its next colour.
class ZDCCastleGenericBedLever : public ZDInteractive {
public:
    Ref<AudioClip> bedleverArmOff, bedLeverArmOn;
    std::vector<Ref<SpriteRenderer>> spritesToCollor;
    std::vector<Color> listOfCollors;  // the bed starts in the first
    bool leverToRight = false;
    int colorIndex = 1;  // the next to use

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Ref<SceneObject> lever;

    void PlayanimationLeverToLeft();
    void PlayAnimationLeverToRight();
    void Swing(float angle);
    void Rest();

    static void Describe(TypeBuilder<ZDCCastleGenericBedLever>& type);
    friend TypeAccess;
};
