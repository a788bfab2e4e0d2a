#pragma once
#include <vector>
#include "engine/core/Color32.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

/// A unicorn whose body and wing take another colour at each tap, with one of three sounds.
class ZDCFairyUnicornBody : public ZDInteractive {
public:
    int randomIndex = 0;  // the colour that it is changing to
    int lastIndex = 0;
    std::vector<Color32> colors;
    Ref<SceneObject> unicornWing;
    Ref<AudioClip> change1, change2, change3;
    int soundIndex = 0;

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Voice voices[3];
    RoutineHandle changeColor;

    Routine ChangeColorAnimation();

    static void Describe(TypeBuilder<ZDCFairyUnicornBody>& type);
    friend TypeAccess;
};
