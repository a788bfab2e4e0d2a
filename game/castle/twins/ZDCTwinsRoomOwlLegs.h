#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// The owl's feet. Its first child shows them on the perch, its second drawn up for the flight.
class ZDCTwinsRoomOwlLegs : public ZDBehaviour {
public:
    void DownActive(bool isTrue);
    void Down() { DownActive(true); }
    void Up() { DownActive(false); }

protected:
    void Start() override;

private:
    Ref<SceneObject> down, up;

    static void Describe(TypeBuilder<ZDCTwinsRoomOwlLegs>& type);
    friend TypeAccess;
};
