#pragma once
#include <optional>
#include <vector>
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/world/RoomInformations.h"

enum class GiftType : uint8_t {
    FlyToPositon,  // the camera goes to its place, and a picture of it flies there
    Draggable,     // into the finger that took it
    Nothing        // just switched on
};

/// Marks a switched-off object as a gift that is still to be given. Giving switches it on and removes this component.
class ZDGiftItem : public ZDBehaviour {
public:
    static inline Event<ZDGiftItem*> GlobalGiftUnlocked;  // only for gifts that the player took just now

    GiftType type = GiftType::FlyToPositon;
    Ref<SceneObject> particleSystemBlueprint;  // where the flying picture lands
    RoomInformations RoomTag;
    Event<ZDGiftItem*, bool> GiftUnlocked;  // false: it was only restored after a load

    static std::vector<Ref<ZDGiftItem>> GetAllEnabledGifts();
    /// The same seed and the same hidden gifts give the same choice.
    static std::vector<Ref<ZDGiftItem>> GetRandomGifts(int count, std::optional<uint32_t> seed = {});
    static Ref<SceneObject> GetRandomGift();

    void Unlock(int pointerId, Vec3 point);  // where in the world it was chosen
    void InstantUnlock();

private:
    void HandTo(int pointerId);
    void EnterParentSocket();

    static void Describe(TypeBuilder<ZDGiftItem>& type);
    friend TypeAccess;
};

/// Shows the place at `x` in the room of that name, if there is one.
void GoToGift(RoomInformations& roomTag, float x);
