#pragma once
#include <vector>
#include "engine/core/math/Color32.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/TapLock.h"
#include "game/kit/Voice.h"

/// The disco's on switch and its light show: about every 5 s bulbs and effects fade to another colour.
/// `ZDCFairyTreeDiscoOff` ends it.
class ZDCFairyTreeDisco : public ZDInteractive, public IFixture {
public:
    Ref<SceneObject> discoOff;
    int randomIndex = 0, lastIndex = 0;  // into `colors`
    std::vector<Color32> colors;
    std::vector<Ref<SceneObject>> coloredBulbs;        // stored only
    std::vector<Ref<SceneObject>> whiteBulbs;          // those that change
    std::vector<Ref<ParticleSystem>> particleSystems;  // each is tinted with the system on its first child
    Ref<Sprite> stateOn, stateOff;
    Ref<AudioClip> sound;
    bool On = false;

    // For the off switch, in this order.
    void ShowSwitch(bool isPressed);
    void EndShow();
    void Unlock() { lock = {}; }

    int KeptState() const override { return On; }
    void TakeUpState(int) override;  // with all that the room has bound to the switch

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Voice ac;
    Kit::TapLock lock;
    RoutineHandle changeColor;

    Routine ChangeColorAnimation();

    static void Describe(TypeBuilder<ZDCFairyTreeDisco>& type);
    friend TypeAccess;
};
