#pragma once
#include <string>
#include "game/core/objects/ZDInteractive.h"

/// A toy bird that flaps until three seconds after it was last pressed.
class ZDEBird : public ZDInteractive {
public:
    std::string loopAnim, defaultAnim;  // states of its animator

    void StopAnimation();

protected:
    void OnPressed(Object* sender, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDEBird>& type);
    friend TypeAccess;
};
