#include "game/household/table/ZDECereal.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/household/drinks/ZDEBowl.h"
#include "game/household/food/Eating.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDECereal::Start() {
    if (instPs) cerealParticle = instPs->ParticleSystem();
    if (!Fill(dho)) return;
    dho->OnOverSocketEnter.Add(this, &ZDECereal::HandleEnter);
    dho->OnOverSocketHold.Add(this, &ZDECereal::HandlePour);
    dho->OnOverSocketDrag.Add(this, &ZDECereal::HandlePour);
    dho->OnOverSocketExit.Add(this, static_cast<void (ZDECereal::*)(Object*, ZDSocket*)>(&ZDECereal::HandleReset));
    dho->OnPointerUp.Add(this, static_cast<void (ZDECereal::*)(Object*, Vec2)>(&ZDECereal::HandleReset));
    dho->OnOverHoverHold.Add(this, &ZDECereal::Feed);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDECereal::BeforeSaveHandler);
}

bool ZDECereal::IsEmptyLadle() const { return soup && !soup->Owner().IsActive(); }

void ZDECereal::Feed(Object*, ZDHovering* hover) {
    if (!soup || IsEmptyLadle() || !Eating::IsMouth(hover) || !Eating::HasWaited(dho, 0.5f)) return;
    Eating::ShowCrumbsAt(*hover, soup->color);
    Kit::PlaySound(Eating::DefaultSound());
    dho->NoteUse();
    Kit::Hide(&soup->Owner());
}

void ZDECereal::HandleEnter(Object*, ZDSocket* socket) {
    if (!cerealParticle) return;
    bowl = IsEmptyLadle() ? nullptr : socket->Owner().Above<ZDEBowl>();
    if (bowl && !fillSoundController.IsPlaying() && bowl->Count() < bowl->capacity)
        fillSoundController.Play(*this, fillSound, 1, addItemDelay);
    CallLater(&ZDECereal::SwitchRecieve, 0.5f);
}

void ZDECereal::SwitchRecieve() {
    canRecieve = true;
    CallLater(&ZDECereal::SwitchRecieve, 0.1f);
}

void ZDECereal::HandlePour(Object* sender, ZDSocket* socket) {
    if (!bowl) return;
    if (bowl->FoodLevel() >= 1) {
        HandleReset(sender, socket);
        if (!std::exchange(actionCalled, true)) OnFinnished.Raise(this);
        return;
    }
    actionCalled = false;
    const ZDSocketTag* tag = dho->CurrentSocketTag();
    SetWorldPosition(socket->WorldPosition() + Vec2{-0.2f, 0.3f} + (tag ? tag->offset : Vec2{}));
    dho->Sprites()->SetLocalRotation(leftPour ? 60 : -60);
    if (!cerealParticle) return;
    dho->NoteWork();
    if (!std::exchange(canRecieve, false)) return;
    StartParticle();
    StartRoutine(IEAddItem(bowl));
}

Routine ZDECereal::IEAddItem(Ref<ZDEBowl> target) {
    co_await Seconds(addItemDelay);
    if (!bowl || bowl != target) co_return;
    bowl->AddItemAndMat(cerealSprite);
    dho->NoteUse();
}

void ZDECereal::HandleReset(Object*, Vec2) {
    fillSoundController.Stop();
    CancelCalls();
    StopParticle();
    dho->Sprites()->SetLocalRotation(0);
}

void ZDECereal::StartParticle() {
    if (!cerealParticle) return;
    cerealParticle->Play();
    Kit::SortEffects(&cerealParticle->Owner(), dho->SortingLayerID(), dho->SortingOrder());
}

void ZDECereal::StopParticle() {
    if (cerealParticle) cerealParticle->Stop();
}

void ZDECereal::Describe(TypeBuilder<ZDECereal>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECereal");
    type.Base<ZDBehaviour>();
    type.Field("leftPour", &ZDECereal::leftPour);
    type.Field("cerealSprite", &ZDECereal::cerealSprite);
    type.Field("instPs", &ZDECereal::instPs);
    type.Field("cerealParticle", &ZDECereal::cerealParticle);
    type.Field("addItemDelay", &ZDECereal::addItemDelay);
    type.Field("fillSound", &ZDECereal::fillSound);
    type.Field("soup", &ZDECereal::soup);
    type.Event("OnFinnished", &ZDECereal::OnFinnished);
    type.Method("SwitchRecieve", &ZDECereal::SwitchRecieve);
    type.Method("StartParticle", &ZDECereal::StartParticle);
    type.Method("StopParticle", &ZDECereal::StopParticle);
}
template struct Registered<ZDECereal>;
