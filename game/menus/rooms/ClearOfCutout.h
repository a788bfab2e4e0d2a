#pragma once
#include "game/core/objects/ZDBehaviour.h"

struct RoomInformations;

/// Moves a button at one end of a room inward as far as the phone's notch reaches in from that side. It looks
/// again in each room, because the phone may have been turned.
class ClearOfCutout : public ZDBehaviour {
public:
    bool atLeftEnd = false;
    float margin = 0.55f;  // between the button and the room's end, as it stands

    static float Inward(bool atLeftEnd, float margin);  // how far the notch reaches past that margin

protected:
    void Start() override;

private:
    float homeX = 0;

    void RoomChanged(RoomInformations* room);

    static void Describe(TypeBuilder<ClearOfCutout>& type);
    friend TypeAccess;
};
