#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/world/RoomInformations.h"

/// Keeps the gift of one day out of sight until the daily reward gives it. Giving removes this component.
class ZDDayGiftItem : public ZDBehaviour {
public:
    static constexpr const char* PREFS_KEY = "DGifts";  // a record of all day gifts that were given

    bool hideGiftOnStart = true;
    Ref<SceneObject> particleSystemBlueprint;
    Vec3 startPositon{};       // where it appears; zero: where it stands when it wakes
    Delegate onGiftAllocated;  // the sender is the burst
    RoomInformations RoomTag;

    void AllocateGift();  // with a burst, and the camera goes there
    void GiveSilently();

protected:
    void Wake() override;
    void Start() override;

private:
    static void Describe(TypeBuilder<ZDDayGiftItem>& type);
    friend TypeAccess;
};
