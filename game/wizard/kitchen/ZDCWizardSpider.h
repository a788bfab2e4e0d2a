#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

/// A spider that a tap sends down its thread, and the next one up again. Both ends are fixed places in its parent.
class ZDCWizardSpider : public ZDBehaviour {
public:
    bool isDown = false;
    Ref<SpriteRenderer> leftLeg, rightLeg;
    std::vector<Ref<Sprite>> states;  // of the legs
    Ref<AudioClip> sound;

protected:
    void Start() override;

private:
    Kit::Voice ac;
    int index = 0;
    bool isMoving = false;

    void HandlePointerDown(Object* sender, Vec2 position);
    Routine ReactivateClickable();
    Routine FlapLegs();
    Vec3 Goal() const { return {11.68f, isDown ? 1 : 6.75f, 0}; }
    void Rest();
    void ShowLegs(int number);

    static void Describe(TypeBuilder<ZDCWizardSpider>& type);
    friend TypeAccess;
};
