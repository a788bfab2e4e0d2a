#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDInteractive.h"

/// A chest whose lid a tap shuts and opens. It begins open.
class ZDCTwinsRoomTreasureBox : public ZDInteractive, public IFixture {
public:
    Ref<SceneObject> closeCover, openCover;
    Ref<AudioClip> chestCloses, chestOpens;

    void Open() { SetClosed(false); }
    void Close() { SetClosed(true); }

    int KeptState() const override { return isClosed; }
    void TakeUpState(int) override { OnPointerDown(nullptr, {}); }

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    bool isClosed = false;

    void SetClosed(bool closed);

    static void Describe(TypeBuilder<ZDCTwinsRoomTreasureBox>& type);
    friend TypeAccess;
};
