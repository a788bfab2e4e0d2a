#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDClickableObject;

/// The castle's washing machine. With something in the drum its switch starts a wash of half a minute, during which
/// the door stays as it is. A save keeps door and laundry, but no wash.
class ZDCKitchenWmBehaviour : public ZDBehaviour {
public:
    Ref<ZDClickableObject> wmDoor, wmSwitch;
    Ref<SceneObject> wmDoorEmptyClosed, wmDoorEmptyOpened, wmDoorFullClosed;
    std::vector<Ref<SceneObject>> washCicle;  // the turning drum; the last picture may stay after a wash
    Ref<ZDSocket> socket;                     // the drum
    Ref<AudioClip> washingMachineClose, washingMachineOpen, washingMachineLoop;

protected:
    void Start() override;

private:
    Kit::Voice ac;
    bool wmDoorOpen = false;
    bool startWm = true;  // idle

    bool IsLoaded() const;
    void WmDoor_OnPointerDown(Object* sender, Vec2 position);
    void WmSwitch_OnPointerDown(Object* sender, Vec2 position);
    void ShowDoor();
    void DeactivateAllWashCicle();
    Routine WmAnimation();
    Routine Playanim();

    static void Describe(TypeBuilder<ZDCKitchenWmBehaviour>& type);
    friend TypeAccess;
};
