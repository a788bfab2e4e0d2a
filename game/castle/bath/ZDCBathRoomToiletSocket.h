#pragma once
#include "game/core/sockets/ZDResponse.h"
#include "game/kit/Voice.h"

/// The toilet's seat. Whoever stays on it for two seconds is heard.
class ZDCBathRoomToiletSocket : public ZDResponse {
public:
    Ref<AudioClip> fart;

    bool OnToilet() const;

protected:
    void OnReceivedObject(Object* sender, ZDDraggableObject* draggable) override;
    void OnRemovedObject(Object* sender, ZDDraggableObject* draggable) override;

private:
    Kit::Voice audioController;

    static void Describe(TypeBuilder<ZDCBathRoomToiletSocket>& type);
    friend TypeAccess;
};
