#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDClickableObject;

/// Lets the count of a safe's taps begin anew once it has reached four. It neither counts nor opens:
/// the safe's `ZDEDoor` does that.
class ZDESafe : public ZDBehaviour {
protected:
    void Start() override;

private:
    Ref<ZDClickableObject> click;
    int clicknum = 0;

    void HandleClick(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDESafe>& type);
    friend TypeAccess;
};
