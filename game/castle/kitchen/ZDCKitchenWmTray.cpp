#include "game/castle/kitchen/ZDCKitchenWmTray.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

void ZDCKitchenWmTray::OnPointerDown(Object*, Vec2) {
    trayOpen = !trayOpen;
    Kit::PlaySound(trayOpen ? acOpen : acClose);
    ShowTray();
}

void ZDCKitchenWmTray::ShowTray() {
    Kit::Show(trayOut, trayOpen);
    Kit::Show(trayIn, !trayOpen);
}

void ZDCKitchenWmTray::Describe(TypeBuilder<ZDCKitchenWmTray>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCKitchenWmTray");
    type.Base<ZDInteractive>();
    type.Field("trayIn", &ZDCKitchenWmTray::trayIn);
    type.Field("trayOut", &ZDCKitchenWmTray::trayOut);
    type.Field("trayOpen", &ZDCKitchenWmTray::trayOpen);
    type.Field("acClose", &ZDCKitchenWmTray::acClose);
    type.Field("acOpen", &ZDCKitchenWmTray::acOpen);
}
template struct Registered<ZDCKitchenWmTray>;
