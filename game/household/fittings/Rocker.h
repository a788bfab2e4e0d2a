#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Rest.h"

/// Where a swing, hammock or cot is pushed. It rocks the furniture that it is a part of, with all who are on it, about
/// the place where this stands: the hook above, or the floor below. Who sits down, or is tapped there, sets it going,
/// too.
class Rocker : public ZDInteractive {
public:
    Ref<AudioClip> sound;
    float lean = 9;  // degrees, after a push at rest

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Pose atRest;
    float angle = 0, speed = 0;  // degrees, and degrees a second

    void OnSeated(Object* sender, ZDDraggableObject* rider);
    void OnLeft(Object* sender, ZDDraggableObject* rider);
    Routine Rock();
    void Lean();
    void Rest();

    static void Describe(TypeBuilder<Rocker>& type);
    friend TypeAccess;
};
