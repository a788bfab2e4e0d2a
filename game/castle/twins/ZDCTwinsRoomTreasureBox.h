#pragma once
#include "game/core/objects/ZDInteractive.h"

/// A chest whose lid a tap shuts and opens. It always starts open.
class ZDCTwinsRoomTreasureBox : public ZDInteractive {
public:
    Ref<SceneObject> closeCover, openCover;
    Ref<AudioClip> chestCloses, chestOpens;

    void Open() { SetClosed(false); }
    void Close() { SetClosed(true); }

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    bool isClosed = false;

    void SetClosed(bool closed);

    static void Describe(TypeBuilder<ZDCTwinsRoomTreasureBox>& type);
    friend TypeAccess;
};
