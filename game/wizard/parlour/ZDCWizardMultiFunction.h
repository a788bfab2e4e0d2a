#pragma once
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/TapLock.h"
#include "game/kit/Voice.h"

class ZDClickableObject;
struct RoomInformations;

/// A row of mushroom buttons, each of which raises one device out of the floor and lowers the others.
/// Device 0 is a lift whose other end is a tray in the kitchen: what stands on it follows the player.
///
/// A button's data holder is its saved state: `ints` the index of its device, `bools` whether that is up.
/// Its first child is stretched while it is, and its second child is raised.
class ZDCWizardMultiFunction : public ZDBehaviour {
public:
    std::vector<Ref<ZDClickableObject>> buttons;  // the first one is the lift's
    Ref<Transform> devices;
    // By number, because they are saved with another room. The call button shows its own picture while the
    // tray is up, and that of its first child while it is down.
    RSceneObject kitchenClickable, kitchenTray;
    Ref<AudioClip> mushroomTapSound, trunkGoesUpSound, trunkGoesDownSound;

protected:
    void Start() override;

private:
    Kit::Voice kitchenUpAc, kitchenDownAc, upAc, downAc;
    Ref<ZDClickableObject> lastSender;  // none while the panel is idle
    std::vector<Kit::TapLock> locks;

    void HandlePointerDown(Object* sender, Vec2 position);
    void HandleKitchenPointerDown(Object* sender, Vec2 position);
    void HandleRoomChanged(RoomInformations* room);
    Routine Clicked(Ref<ZDClickableObject> sender);
    void ClickAnimation(ZDClickableObject& button, bool goUp);
    void ClickAnimationEnded();
    void DeviceAnimation();
    static void ManageDevice(SceneObject& device, bool turnOn);
    void PlayUp();
    void PlayKitchenUp();
    void ShowKitchenButton(bool up);
    bool IsWhole() const;
    void Connect();
    void Rest();

    static void Describe(TypeBuilder<ZDCWizardMultiFunction>& type);
    friend TypeAccess;
};
