#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/fairy/flight/FairyRoad.h"
#include "game/kit/Voice.h"

/// A chest that lets its fairies out at a tap. Each flies a round of its own, and it shuts when they are back.
class ZDCFairyFlyingFairies : public ZDInteractive {
public:
    std::vector<Ref<Transform>> fairies;
    Ref<AudioClip> sound, sound2;     // of the tap, and of their landing
    Ref<SceneObject> chest1, chest2;  // shut, open
    Vec2 minMaxX, minMaxY;            // where they fly, in the world

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Voice ac, ac2;

    FairyRoad::Points GenerateRoad(const Transform& fairy) const;
    Routine FlyAnimation(Ref<Transform> fairy);

    static void Describe(TypeBuilder<ZDCFairyFlyingFairies>& type);
    friend TypeAccess;
};
