#include "game/castle/bath/ZDCBathRoomToilet.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/SpriteRenderer.h"
#include "game/castle/bath/ZDCBathRoomToiletSocket.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

void ZDCBathRoomToilet::Start() { ShowLid(); }

void ZDCBathRoomToilet::OnPointerDown(Object*, Vec2) {
    if (isOpen && toiletSocketScript && toiletSocketScript->OnToilet()) return;
    isOpen = !isOpen;
    Kit::PlaySoundAt(*this, isOpen ? acOpen : acClose);
    ShowLid();
}

void ZDCBathRoomToilet::ShowLid() {
    if (toiletCover) Kit::Enable(toiletCover->Get<SpriteRenderer>(), !isOpen);
    if (toiletSocket) Kit::Enable(toiletSocket->Get<BoxCollider>(), isOpen);
}

void ZDCBathRoomToilet::Describe(TypeBuilder<ZDCBathRoomToilet>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCBathRoomToilet");
    type.Base<ZDInteractive>();
    type.Field("acClose", &ZDCBathRoomToilet::acClose);
    type.Field("acOpen", &ZDCBathRoomToilet::acOpen);
    type.Field("isOpen", &ZDCBathRoomToilet::isOpen);
    type.Field("toiletCover", &ZDCBathRoomToilet::toiletCover);
    type.Field("toiletSocket", &ZDCBathRoomToilet::toiletSocket);
    type.Field("toiletSocketScript", &ZDCBathRoomToilet::toiletSocketScript);
}
template struct Registered<ZDCBathRoomToilet>;
