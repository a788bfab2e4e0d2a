#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;

/// Shows where a decoration can hang: while a finger holds one, each free slot below this object shows its shadow.
/// A slot is a sprite renderer with a socket on or below it.
class ZDCWizardDecorationShadow : public ZDBehaviour {
public:
    std::vector<Ref<ZDDraggableObject>> set;  // the decorations that fingers hold, the newest last

protected:
    void Start() override;

private:
    void HandlePointerDown(Vec2 position);
    void HandlePointerUp(Vec2 position);
    Routine DelayedDown();
    Routine DelayedUp();
    void Down();
    void Up();
    Routine UpdateVis();
    void ShowShadows();
    void Clear();

    static void Describe(TypeBuilder<ZDCWizardDecorationShadow>& type);
    friend TypeAccess;
};
