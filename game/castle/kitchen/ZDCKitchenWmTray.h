#pragma once
#include "game/core/objects/ZDInteractive.h"

/// The drawer of the castle's washing machine: a tap pulls it out or pushes it in.
class ZDCKitchenWmTray : public ZDInteractive {
public:
    Ref<SceneObject> trayIn, trayOut;
    Ref<AudioClip> acClose, acOpen;

protected:
    void Start() override { ShowTray(); }
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    bool trayOpen = false;

    void ShowTray();

    static void Describe(TypeBuilder<ZDCKitchenWmTray>& type);
    friend TypeAccess;
};
