#pragma once
#include "game/core/objects/ZDInteractive.h"

/// A balloon on a string. Unless a socket takes it, it returns to where it was tied.
class ZDEBalloon : public ZDInteractive {
public:
    Ref<ZDSocket> whichSocket;

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnAir(Object* sender) override;

private:
    static void Describe(TypeBuilder<ZDEBalloon>& type);
    friend TypeAccess;
};
