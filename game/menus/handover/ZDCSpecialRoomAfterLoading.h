#pragma once
#include <string>
#include "game/core/objects/ZDBehaviour.h"

/// Receives the player in a scene that is reached from another. It records this build before the first load, so
/// that arriving is not taken for an update, which would reset all saves; then it enters the room asked for.
class ZDCSpecialRoomAfterLoading : public ZDBehaviour {
public:
    std::string _roomName;  // where the camera goes whenever the app comes back; empty: nowhere

protected:
    void Start() override;
    void OnFocus(bool focused) override;

private:
    Routine YEnterRoom();

    static void Describe(TypeBuilder<ZDCSpecialRoomAfterLoading>& type);
    friend TypeAccess;
};
