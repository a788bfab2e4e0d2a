#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

/// A vacuum cleaner that takes up dust and the pieces of broken things. It runs while it is held, or, when it has a
/// button, from one tap on that to the next. It is off whenever the game comes back.
class ZDEVacum : public ZDInteractive {
public:
    bool isRunning = false;
    Vec2 vacumPoint{};  // from the object to its nozzle
    Ref<ZDClickableObject> button;
    Ref<AudioClip> vacuumLoopSound;

    Vec2 VacumPoint() const { return WorldPosition() + vacumPoint; }

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnOverHoverHold(Object* sender, ZDHovering* region) override;

private:
    Kit::Voice vacuumAC;

    void HandleClick(Object* sender, Vec2 position);
    void BeforeReset(Object* sender);
    void Run(bool runs);

    static void Describe(TypeBuilder<ZDEVacum>& type);
    friend TypeAccess;
};
