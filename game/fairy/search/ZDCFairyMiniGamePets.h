#pragma once
#include <vector>
#include "engine/scene/RoutineHandle.h"
#include "game/core/objects/ZDInteractive.h"

class ZDCFairyMiniGameMenu;

/// A pet of the owl's search. It peeps out at its hiding place for three seconds. Tapped in the light, it flies to the
/// middle of the screen and waits to be dragged onto its silhouette. This is the part that takes fingers; the picture
/// that moves, `spriteParent`, is its parent, or a unicorn's grandparent.
class ZDCFairyMiniGamePets : public ZDInteractive {
public:
    Delegate OnFound, OnPlaced;
    bool hasBeenFound = false;
    bool hasBeenSpawned = false;  // it is out
    bool isUnicorn = false;       // its parent has a picture that shows only once it is found
    float scale = 1;              // once it is found
    Ref<ZDCFairyMiniGameMenu> menu;
    Ref<AudioClip> hasBeenFoundSound;
    std::vector<Vec3> defaultPositions;  // hiding places, in the world

    void SpawnPet();
    void ResetMiniGame();  // hides at a place drawn anew
    void SetTouchable(bool touchable);

protected:
    void Wake() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;

private:
    int clickSortingOrder = 0, spriteRendererSortingOrder = 0;  // while it hides
    Ref<Transform> spriteParent;
    Ref<SortingGroup> clickGroup, spriteGroup;
    RoutineHandle fadeAnimation;

    void BeFound();
    void FlyToCentre(float seconds, bool bringsMenu);
    void EnableBoxCollider(bool bringsMenu);
    void HidePet();
    Routine FadePet();
    void SetOrders(int click, int sprite);
    void ShowUnicornPicture(bool shown);

    static void Describe(TypeBuilder<ZDCFairyMiniGamePets>& type);
    friend TypeAccess;
};
