#pragma once
#include "game/core/objects/ZDInteractive.h"

class ZDCBathRoomToiletSocket;

/// A toilet whose lid a tap opens and shuts. Its seat takes a doll only while it is open, and then it stays open.
class ZDCBathRoomToilet : public ZDInteractive {
public:
    Ref<AudioClip> acClose, acOpen;
    bool isOpen = false;
    Ref<SceneObject> toiletCover;  // its picture is the shut lid
    Ref<SceneObject> toiletSocket;
    Ref<ZDCBathRoomToiletSocket> toiletSocketScript;

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    void ShowLid();

    static void Describe(TypeBuilder<ZDCBathRoomToilet>& type);
    friend TypeAccess;
};
