#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

/// The disco's off switch. Half a second after a tap the bulbs are white and the effects end; a second later
/// the on switch works again.
class ZDCFairyTreeDiscoOff : public ZDInteractive {
public:
    Ref<SceneObject> discoSwitch;  // with the `ZDCFairyTreeDisco`
    std::vector<Ref<SceneObject>> bulbs;
    std::vector<Ref<ParticleSystem>> particleSystems;
    Ref<Sprite> redStateOn, redStateOff;  // its look while the show is off, and while it runs
    Ref<AudioClip> sound;

    void Arm();  // a show has begun

protected:
    void Start() override { ShowSwitch(redStateOn); }
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Voice ac;

    void ShowSwitch(Sprite* state);
    Routine TurnWhite();

    static void Describe(TypeBuilder<ZDCFairyTreeDiscoOff>& type);
    friend TypeAccess;
};
