#pragma once
#include <vector>
#include "engine/core/math/Color.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/objects/ZDInteractive.h"

class ZDClickSpawner;

/// The door in the trunk. While it is shut and nothing is behind it, one of several spawners puts a surprise there,
/// and the door takes that spawner's colour.
///
/// Each spawner has one lot in the draw. The spawner drawn last gains a lot with every draw and every thing taken,
/// so it comes ever more often, and always once all have had their turn.
class ZDCFairyTreeSpawner : public ZDInteractive {
public:
    struct ZDClickableWithColor {
        Ref<ZDClickSpawner> spawner;
        Color color;
        bool hasBeenInitialized = false;  // of `lastClickable`: its surprise waits, so the door begins in its colour

        static void Describe(TypeBuilder<ZDClickableWithColor>& type);
    };

    std::vector<ZDClickableWithColor> spawnerListWithColors;
    Color defaultDoorColor;
    Ref<SpriteRenderer> closeDoorSpriteRenderer;             // its object is inactive while the door is open
    std::vector<ZDClickableWithColor> availableSpawnerList;  // not drawn yet
    Ref<ZDSocket> socket;
    ZDClickableWithColor lastClickable;

protected:
    void Start() override;

private:
    int lotsOfLast = 0;
    RoutineHandle fade;

    void SpawnSomething();
    void Draw();
    void Socket_OnRemovedObject(Object* sender, ZDDraggableObject* draggable);
    void FadeDoorTo(const Color& color);
    Routine ChangeDoorColor(Color tempColor);

    static void Describe(TypeBuilder<ZDCFairyTreeSpawner>& type);
    friend TypeAccess;
};
