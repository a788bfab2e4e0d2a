#pragma once
#include <optional>
#include <vector>
#include "engine/core/math/Color.h"
#include "game/core/objects/ZDBehaviour.h"

/// A lever that fades a bed, and the plate behind itself, to the next of five colours at each tap.
class ZDCWizardBedLever : public ZDBehaviour {
public:
    int colorIndex = 0;
    std::vector<Color> colors;  // six: the first is only what the bed begins with
    Ref<SpriteRenderer> emptyBed, fullBed, leverBackground;
    Ref<AudioClip> rightSound, leftSound;

protected:
    void Start() override;

private:
    std::optional<Color> fadingTo;

    void Clickable_OnPointerDown(Object* sender, Vec2 position);
    Routine ChangeColor(Color target);
    void FinishFade();

    static void Describe(TypeBuilder<ZDCWizardBedLever>& type);
    friend TypeAccess;
};
