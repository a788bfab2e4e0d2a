#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

/// Base of boards that show where a held thing belongs: as long as a finger holds it, its picture is seen in the free
/// slots for it. A slot is a sprite renderer with a socket on or below it.
class HeldThingShadows : public ZDBehaviour {
public:
    // What fingers hold of its things, the newest last. Each board describes it under a name of its own.
    std::vector<Ref<ZDDraggableObject>> set;

protected:
    void Start() override;
    virtual bool IsForBoard(const SceneObject& thing) const = 0;
    virtual bool IsPlaceOfHeld(const ZDSocket&) const { return true; }

private:
    void HandleFinger(Vec2 position);
    Routine UpdateVis();
    void LookAtFingers();
    void ShowShadows();
    void Clear();

    static void Describe(TypeBuilder<HeldThingShadows>& type);
    friend TypeAccess;
};
