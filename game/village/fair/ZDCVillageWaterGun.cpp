#include "game/village/fair/ZDCVillageWaterGun.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/content/GameName.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sockets/ZDHoverDetect.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/village/fair/ZDCVillageClownGame.h"

static const ContentName<ZDCVillageWaterGun> ClownTarget("Kitchen\\ClownGame", GameName::SocketType);

static Ref<ZDCVillageClownGame> ClownOf(const ZDHovering* region) {
    return region && region->hoverTag.name == ClownTarget ? region->Owner().Get<ZDCVillageClownGame>() : nullptr;
}

void ZDCVillageWaterGun::Start() {
    Fill(hoverDetect);
    Fill(draggable);
    FillFromCildren(psPos);
    draggable->OnPointerDown.Add(this, &ZDCVillageWaterGun::HandlePointerDown);
    draggable->OnPointerUp.Add(this, &ZDCVillageWaterGun::HandlePointerUp);
    draggable->OnOverSocketRecieve.Add(this, &ZDCVillageWaterGun::HandleReceivedSocket);
    draggable->OnRemovedFromSocket.Add(this, &ZDCVillageWaterGun::HandleRemovedFromSocket);
    hoverDetect->OnOverHoverHold.Add(this, &ZDCVillageWaterGun::HandleOverHoverHold);
    hoverDetect->OnOverHoverExit.Add(this, &ZDCVillageWaterGun::HandleOverHoverExit);
    ShowAimMark(false);
    if (!Kit::IsHand(Owner().Above<ZDSocket>())) Show(onGroundSprite);
}

void ZDCVillageWaterGun::HandlePointerDown(Object*, Vec2) {
    ac.Loop(*this, waterSound);
    ShowAimMark(true);
    Kit::PlayEffect(psPos);
    Show(dragSprite);
}

void ZDCVillageWaterGun::HandleOverHoverHold(Object*, ZDHovering* region) {
    if (Ref<ZDCVillageClownGame> clown = ClownOf(region)) {
        constexpr float Squirt = 0.5f;  // seconds
        draggable->NoteWork(Squirt);
        hovering = region;
        clown->FillBalloon();
    }
}

void ZDCVillageWaterGun::HandleOverHoverExit(Object*, ZDHovering* region) {
    if (ClownOf(region)) LeaveClown();
}

void ZDCVillageWaterGun::LeaveClown() {
    if (Ref<ZDCVillageClownGame> clown = ClownOf(hovering)) clown->StopSound();
    hovering = nullptr;
}

void ZDCVillageWaterGun::HandlePointerUp(Object*, Vec2) {
    LeaveClown();
    ac.Stop();
    ShowAimMark(false);
    Kit::StopEffect(psPos);
    if (Kit::IsInHand(*this)) return;
    Show(onGroundSprite);
    ReturnToHolder();
}

void ZDCVillageWaterGun::ReturnToHolder() {
    // Saved in a doll's hand, it has lost the reference, but still knows where it started.
    if (!holderSocket) return draggable->ResetToInitialPosition(true);
    if (Kit::SocketOf(*this) == holderSocket) return;
    holderSocket->DiscardAll();
    Kit::MoveToSocket(draggable, holderSocket, true);
}

void ZDCVillageWaterGun::HandleReceivedSocket(Object*, ZDSocket* socket) {
    if (Kit::IsHand(socket)) Show(handHeldSprite);
}

void ZDCVillageWaterGun::HandleRemovedFromSocket(Object*, ZDSocket*) { Show(onGroundSprite); }

void ZDCVillageWaterGun::ShowAimMark(bool shown) {
    if (hoverDetect->targetPoint) Kit::Enable(hoverDetect->targetPoint->Owner().Get<SpriteRenderer>(), shown);
}

void ZDCVillageWaterGun::Show(Sprite* sprite) { draggable->Sprites()->MainSprite()->sprite = sprite; }

void ZDCVillageWaterGun::Describe(TypeBuilder<ZDCVillageWaterGun>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageWaterGun");
    type.Base<ZDBehaviour>();
    type.Field("onGroundSprite", &ZDCVillageWaterGun::onGroundSprite);
    type.Field("handHeldSprite", &ZDCVillageWaterGun::handHeldSprite);
    type.Field("dragSprite", &ZDCVillageWaterGun::dragSprite);
    type.Field("waterSound", &ZDCVillageWaterGun::waterSound);
    type.Field("holderSocket", &ZDCVillageWaterGun::holderSocket);
}
template struct Registered<ZDCVillageWaterGun>;
