#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/TapLock.h"

/// A cocoon from which a tap lets a butterfly hatch. It takes no further tap until the butterfly has flown and closes
/// it. Its opening is a frame animation that plays in a circle, at or below it.
class ZDEFairyOpenCocoon : public ZDInteractive {
public:
    Ref<SceneObject> butterfly;

    void Close();

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::TapLock lock;

    Routine EnableButterfly();

    static void Describe(TypeBuilder<ZDEFairyOpenCocoon>& type);
    friend TypeAccess;
};
