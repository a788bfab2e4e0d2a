#include "game/household/drinks/ZDEBottle.h"
#include <algorithm>
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/EdgeCollider.h"
#include "engine/physics/LayerMask.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/TaggedRoutines.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/PhysicsLayer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/world/ZDGameManager.h"
#include "game/household/food/Eating.h"
#include "game/kit/Blend.h"
#include "game/kit/Colors.h"
#include "game/kit/Holders.h"
#include "game/kit/Maths.h"
#include "game/kit/Objects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

static constexpr const char* BottleRotate = "bottlerotate";

void ZDEBottle::Wake() {
    DrinkVessel::Wake();
    inited = ZDSharing::Instance().loadedFirstTime;  // made in play, it comes out of no save
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDEBottle::OnBeforeSave);
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDEBottle::OnAfterLoad);
    if (auto game = ZDGameManager::Instance(); game && !game->enableSharing) OnAfterLoad();
}

void ZDEBottle::Start() {
    DrinkVessel::Start();
    if (particle) waterParticle = particle->ParticleSystem();
    StopParticles();
    if (dho) {
        dho->OnOverSocketEnter.Add(this, &ZDEBottle::HandleDrinkCount);
        dho->OnOverSocketExit.Add(this, &ZDEBottle::HandleStopDrink);
        dho->socketIgnoreInterogations.Add(this, &ZDEBottle::IsFull);
        dho->OnPointerUp.Add(this, &ZDEBottle::Dho_OnPointerUp);
        dho->OnPointerHold.Add(this, &ZDEBottle::Dho_OnPointerHold);
        dho->OnPointerDown.Add(this, &ZDEBottle::Dho_OnPointerDown);
    }
    if (targetPoint) {
        wateringPoint = targetPoint->Place().Position();
        rotatePoint = targetPoint->Place().Angles();
    }
}

void ZDEBottle::OnAfterLoad() {
    if (!std::exchange(inited, true) && autoRefill && scale <= 0.001f) FillAll();
}

void ZDEBottle::OnBeforeSave() {
    if (isTilted) StandUpright();
}

void ZDEBottle::HandleDestroy(Object* sender) {
    DrinkVessel::HandleDestroy(sender);
    StopFilling();
}

// ---- the level

bool ZDEBottle::Pour(float speed) {
    if (infinite) return true;
    if (scale <= 0) return false;
    bool wasEnough = scale - speed >= 0;
    scale = wasEnough ? scale - speed : 0;
    ShowLevel();
    if (scale == 0) {
        AskForRefill(refillDelay);
        onConsumed.Raise();
    }
    return wasEnough;
}

void ZDEBottle::SetRefill() {
    if (autoRefill) RefillUnseen(refillDelay);
}

// ---- in the finger

void ZDEBottle::Dho_OnPointerDown(Object*, Vec2) {
    if (!targetPoint) return;
    targetPoint->Place().SetWorldPosition({WateringPoint(), 0});
    targetPoint->SetEnabled(true);
}

void ZDEBottle::Dho_OnPointerUp(Object*, Vec2) {
    StopDrink();
    Kit::Enable(targetPoint, false);
    pouring = false;
}

void ZDEBottle::Dho_OnPointerHold(Object*, Vec2) {
    if (useRaycast) LookUnderSpout();
    else if (pouring && wateritem && wateritem->IsFilled()) StopParticles();
    else if (pouring && wateritem) StayBehindReceiver();
}

void ZDEBottle::LookUnderSpout() {
    Ref<Collider> hit = Kit::FindAt<Collider>(WateringPoint(), LayerMask::Of(PhysicsLayer::L_SOCKET));
    Ref<ZDSocket> lastSocket = hit ? hit->Owner().Get<ZDSocket>() : nullptr;
    if (!hit && pouring) StopDrink();
    else if (!pouring && canPour && Kit::IsOfType(lastSocket, containersSocket.socketTag.name))
        HandlePour(nullptr, lastSocket);
}

void ZDEBottle::StayBehindReceiver() {
    Ref<ZDDraggableObject> receiver = wateritem->Owner().Get<ZDDraggableObject>();
    if (!receiver || !receiver->Sprites()) return;
    int highest = 0;
    for (const Ref<SpriteRenderer>& renderer : receiver->Sprites()->Renderers())
        highest = std::max<int>(highest, renderer->sortingOrder);
    dho->SetSortingOrder(highest - 1);
}

bool ZDEBottle::CheckSocket(const ZDSocket& socket) const {
    return socket.socketTag == glassSocket || socket.socketTag == bowlSocket;
}

// Whoever has a full bowl before the mouth drinks from the bottle, but not from the one that has just filled it.
bool ZDEBottle::IsFull(ZDSocket* socket) {
    Ref<ZDDraggableObject> container = socket->DraggableParent();
    Ref<ZDELiquidItem> drink = container ? container->Owner().Get<ZDELiquidItem>() : nullptr;
    return drink && drink->waterSocket == socket && drink->IsFilled() && !socket->GetHoverData(dho);
}

void ZDEBottle::HandleDrinkCount(Object*, ZDSocket* socket) {
    if (socket->socketTag != mouthSocket && !CheckSocket(*socket)) return;
    dho->OnOverSocketHold.AddOnce(this, &ZDEBottle::HandlePour);
}

void ZDEBottle::HandleStopDrink(Object*, ZDSocket*) { StopDrink(); }

void ZDEBottle::HandlePour(Object*, ZDSocket* socket) {
    Ref<ZDDraggableObject> container = socket->DraggableParent();
    if (!container) return;
    wateritem = container->Owner().Get<ZDELiquidItem>();
    if (!wateritem || !canPour || !CheckSocket(*socket)) return;

    const ZDSocketTag* tag = dho->CurrentSocketTag();
    if (!useRaycast && tag && wateritem->scale < 1 && !IsEmpty() && wateritem->waterSocket)
        SetWorldPosition(wateritem->waterSocket->WorldPosition() + tag->offset);
    constexpr float Delay = 1;  // of the region's time, which runs at double speed for a socket
    if (CanPourInto(wateritem)) dho->NoteWork();
    if (pouring || (!useRaycast && dho->TimeHoverSocket() <= Delay)) return;
    TaggedRoutines::Stop(*this, BottleRotate);
    RunPouring(YPour(wateritem->pourSpeed, wateritem));
}

void ZDEBottle::StopDrink() {
    if (wateritem) Kit::Enable(wateritem->waterCollider, false);
    StopFilling();
    pouring = false;
    wateritem = nullptr;
    if (dho) dho->OnOverSocketHold.Remove(this, &ZDEBottle::HandlePour);
    RotateBack();
}

// ---- the pour

bool ZDEBottle::CanPourInto(const ZDELiquidItem* receiver) const {
    return receiver && !receiver->IsFilled() && !IsEmpty();
}

void ZDEBottle::TiltAboutMouth(float angle) { dho->Sprites()->RotateAround(bottleEnd + WorldPosition(), angle); }

Routine ZDEBottle::YPour(float speed, Ref<ZDELiquidItem> receiver) {
    Kit::Enable(receiver->waterCollider, false);
    float startPour = TiltAt(scale);
    pouring = isTilted = true;

    for (float t : Kit::Blend(0.2f)) {
        if (!CanPourInto(receiver)) break;
        TiltAboutMouth(startPour * t);
        co_await NextFrame();
    }
    if (CanPourInto(receiver)) {
        StartParticles();
        PlayPourSound();
    }
    constexpr int StepsOfPortion = 2;
    for (int step = 1; CanPourInto(receiver); ++step) {
        Pour(speed);
        if (!receiver) break;
        receiver->Fill(2 * speed, color);
        TiltAboutMouth(Kit::Lerp(endTilt, startPour, scale));
        co_await Seconds(0.2f);
        if (step == StepsOfPortion) dho->NoteUse();
    }
    RotateBack();
}

void ZDEBottle::RotateBack() {
    StopParticles();
    StopPourSound();
    if (!isTilted || ZDSharing::Instance().beforeSave) StandUpright();
    else TaggedRoutines::Run(*this, BottleRotate, YRotateBack(), TaggedRoutines::Phase::Late);
}

Routine ZDEBottle::YRotateBack() {
    Ref<ZDSprites> sprites = dho->Sprites();
    float startRot = sprites->LocalRotation();
    Vec2 startPos = sprites->LocalPosition();
    for (float t : Kit::Blend(0.2f)) {
        sprites->SetLocalRotation(Kit::LerpAngle(startRot, 0, t));
        sprites->SetLocalPosition(Kit::Lerp(startPos, Vec2{}, t));
        co_await NextFrame();
    }
    pouring = isTilted = false;
}

void ZDEBottle::StandUpright() {
    pouring = false;
    if (!std::exchange(isTilted, false)) return;
    TaggedRoutines::Stop(*this, BottleRotate);
    Untilt();
    dho->Sprites()->SetLocalPosition({});
    StopParticles();
    StopPourSound();
}

void ZDEBottle::StartParticles() {
    if (!waterParticle) return;
    waterParticle->color = Kit::WithAlpha(color, 1);
    waterParticle->emits = true;
    waterParticle->Play();
}

void ZDEBottle::StopParticles() {
    if (waterParticle) waterParticle->emits = false;
}

void ZDEBottle::Describe(TypeBuilder<ZDEBottle>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEBottle");
    type.Base<DrinkVessel>();
    type.Field("particle", &ZDEBottle::particle);
    type.Field("infinite", &ZDEBottle::infinite);
    type.Field("bottleEnd", &ZDEBottle::bottleEnd);
    type.Field("pourSound", &ZDEBottle::pourSound);
    type.Field("useRaycast", &ZDEBottle::useRaycast);
    type.Field("targetPoint", &ZDEBottle::targetPoint);
    type.Field("wateringPoint", &ZDEBottle::wateringPoint);
    type.Field("rotatePoint", &ZDEBottle::rotatePoint);
    type.Field("containersSocket", &ZDEBottle::containersSocket);
    type.Field("bowlSocket", &ZDEBottle::bowlSocket);
    type.Field("glassSocket", &ZDEBottle::glassSocket);
    type.Event("onConsumed", &ZDEBottle::onConsumed);
    type.Method("SetRefill", &ZDEBottle::SetRefill);
    type.Method("StopDrink", &ZDEBottle::StopDrink);
    type.Method("PlayPourSound", &ZDEBottle::PlayPourSound);
    type.Method("StopPourSound", &ZDEBottle::StopPourSound);
}
template struct Registered<ZDEBottle>;
