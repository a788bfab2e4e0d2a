#pragma once
#include <string>
#include "game/core/objects/ZDBehaviour.h"

/// Receives the player in a scene that is reached from another. It records this build before the first load, so
/// that arriving is not taken for an update, which would reset all saves; then it enters the room asked for. The main
/// game begins where it always does, and only takes the request away, which would hold for the next scene otherwise.
class ZDCSpecialRoomAfterLoading : public ZDBehaviour {
public:
    bool isVisited = true;  // off: it is the main game
    std::string _roomName;  // where the camera goes whenever the app comes back; empty: nowhere

protected:
    void Start() override;
    void OnFocus(bool focused) override;

private:
    Routine YEnterRoom();
    static void ForgetRequest();

    static void Describe(TypeBuilder<ZDCSpecialRoomAfterLoading>& type);
    friend TypeAccess;
};
