#include "game/wizard/dragons/ZDCWizardDragonEggManager.h"
#include <algorithm>
#include <string>
#include <utility>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/content/GameName.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/resting/RollingAside.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/Stocks.h"
#include "game/core/world/RoomInformations.h"
#include "game/core/world/ZDRoom.h"
#include "game/kit/Effects.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/wizard/dragons/ZDCWizardDragonEggPattern.h"
#include "game/wizard/dragons/ZDCWizardEggDragon.h"

static const ContentName<ZDCWizardDragonEggManager> EggRoom("DragonRoom", GameName::Room),
    TailRoom("WorkShopRoom", GameName::Room);

void ZDCWizardDragonEggManager::Wake() {
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDCWizardDragonEggManager::HandleBeforeSave);
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCWizardDragonEggManager::HandleAfterLoad);
}

void ZDCWizardDragonEggManager::Start() {
    if (!dragon || !hammerSocket) return Kit::ReportSetUp("The egg needs a dragon and a hammer socket", this);
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &ZDCWizardDragonEggManager::HandleRoomChanged);
    hammerSocket->OnDraggableHoldOverMe.Add(this, &ZDCWizardDragonEggManager::HandleHammerHoldOverSocket);
    hammerSocket->OnDraggableDropOverMe.Add(this, &ZDCWizardDragonEggManager::HandleDraggableDropOverSocket);
    dragon->SetInShell(IsShellClosed());
    if (tailSr && !tailSprites.empty()) tailSr->sprite = tailSprites.back();
}

void ZDCWizardDragonEggManager::HandleRoomChanged(RoomInformations* room) {
    if (!room) return;
    if (!oldEgg) SelectEgg();
    bool isHere = room->RoomName == EggRoom;
    if (!isHere && dragon->isFullyGrown) {
        showTail = true;
        dragon->ResetDragon();
        dragon->SetActive(false);
        timeRemaining = dragonCoolDown;
        StartCoolDown();
    }
    if (room->RoomName == TailRoom && std::exchange(showTail, false)) StartRoutine(TailAnimation());
    if (isHere && std::exchange(resetEgg, false)) {
        ResetEgg();
        SelectEgg();
        dragon->SetActive(true);
        dragon->DragonAppeared();
    }
}

// ---- the egg

std::vector<Ref<ZDCWizardDragonEggPattern>> ZDCWizardDragonEggManager::Pieces() const {
    std::vector<Ref<ZDCWizardDragonEggPattern>> pieces;
    if (oldEgg) oldEgg->AllBelow(pieces);
    return pieces;
}

bool ZDCWizardDragonEggManager::IsShellClosed() const {
    return std::ranges::all_of(Pieces(), [](const auto& piece) { return piece->IsWhole(); });
}

void ZDCWizardDragonEggManager::SelectEgg() {
    if (dragon) dragon->SetInShell(true);
    int current = static_cast<int>(std::ranges::find(eggs, oldEgg) - eggs.begin());
    oldEgg = Kit::At(eggs, Kit::Another(current, Kit::Count(eggs)));
    for (const Ref<SceneObject>& egg : eggs) Kit::Show(egg, egg == oldEgg);
}

void ZDCWizardDragonEggManager::ResetEgg() {
    for (const auto& piece : Pieces()) piece->MakeBlank();
    // The baby can be raised without the last strike.
    crackIndex = -1;
    if (hammerSocket) hammerSocket->SetCollider(false);
}

void ZDCWizardDragonEggManager::IsEverythingColored() {
    if (!std::ranges::all_of(Pieces(), [](const auto& piece) { return piece->tapped; })) return;
    if (hammerSocket) hammerSocket->SetCollider(true);
    Kit::PlaySoundAt(*this, hammeAppearsSound);
    if (hammerPosition) Kit::RestartEffect(hammerPosition->Owner().Below<ZDEInstantiateParticleSystem>());
    isHammerDue = true;
    CallLater(&ZDCWizardDragonEggManager::PutHammerToPos, 0.3f);
}

// ---- the hammer

// Of several the one that is here.
Ref<ZDDraggableObject> ZDCWizardDragonEggManager::Hammer() const {
    if (!hammer.IsAssigned()) return nullptr;
    if (Ref<ZDRoom> room = Owner().Above<ZDRoom>())
        for (const Ref<ZDDraggableObject>& thing : room->Owner().AllBelow<ZDDraggableObject>())
            if (thing->IdentifierID() == hammer.ObjectID) return thing;
    return hammer.Target()->Get<ZDDraggableObject>();
}

void ZDCWizardDragonEggManager::PutHammerToPos() {
    CancelCalls(&ZDCWizardDragonEggManager::PutHammerToPos);
    Ref<ZDDraggableObject> tool = Hammer();
    if (tool && tool->isMoving && !ZDSharing::Instance().beforeSave)  // it comes when it is let go
        return CallLater(&ZDCWizardDragonEggManager::PutHammerToPos, Clock::FrameTime);
    isHammerDue = false;
    if (!tool || !hammerPosition) return;
    if (Kit::IsInHand(*tool)) {
        if (tool->Owner().Above<ZDRoom>() == Owner().Above<ZDRoom>()) return;  // whoever has it need not look for it
        tool = Stocks::Another(tool->Owner(), nullptr).Get<ZDDraggableObject>();
        tool->ResetTransScaleAndRotationToDefault();
    }
    tool->LetGo();
    if (Ref<ZDSocket> socket = Kit::SocketOf(*tool)) socket->Remove(tool);
    tool->StayPut();
    tool->Place().SetParent(hammerPosition);
    tool->SetLocalPosition({0, 0});
    RollingAside::MakeRoomFor(*tool, true);
}

void ZDCWizardDragonEggManager::HandleHammerHoldOverSocket(Object*, ZDDraggableObject* draggable, Vec2) {
    constexpr float Blow = 0.5f;  // seconds
    draggable->NoteWork(Blow);
    if (!draggable->Sprites() || std::exchange(alreadyCalled, true)) return;
    CallLater(&ZDCWizardDragonEggManager::IsEggHit, 0.3f);
    draggable->OnPointerUp.AddOnce(this, &ZDCWizardDragonEggManager::HandleHammerReleased);
    draggable->Sprites()->Place().SetAngles({0, 0, 90});
    Tweens::Start(&draggable->Sprites()->Owner(), {.kind = TweenKind::PunchRotation,
                                                   .to = OnlyZ(-70),
                                                   .time = 1.5f,
                                                   .then = {this, &ZDCWizardDragonEggManager::PunchEnded}});
}

void ZDCWizardDragonEggManager::PunchEnded() { alreadyCalled = false; }

void ZDCWizardDragonEggManager::HandleDraggableDropOverSocket(Object*, ZDDraggableObject* draggable, Vec2) {
    alreadyCalled = false;
    draggable->OnPointerUp.Remove(this, &ZDCWizardDragonEggManager::HandleHammerReleased);
    if (!draggable->Sprites()) return;
    Tweens::Stop(&draggable->Sprites()->Owner());
    draggable->Sprites()->Place().SetAngles({0, 0, 0});
}

// Let go anywhere else, it would stay on its side as well.
void ZDCWizardDragonEggManager::HandleHammerReleased(Object* sender, Vec2 position) {
    if (auto* draggable = dynamic_cast<ZDDraggableObject*>(sender))
        HandleDraggableDropOverSocket(sender, draggable, position);
}

bool ZDCWizardDragonEggManager::CanBeStruck() const {
    return hammerSocket && hammerSocket->Collider() && hammerSocket->Collider()->IsEnabled();
}

bool ZDCWizardDragonEggManager::hammerOverEgg() const { return hammerSocket && !hammerSocket->sensedObjects.empty(); }

void ZDCWizardDragonEggManager::IsEggHit() {
    Kit::PlaySoundAt(*this, crackSound);
    if (hammerOverEgg() && CanBeStruck()) Crack();
}

// First the cracks grow; then each of two strikes takes a layer of the shell away.
void ZDCWizardDragonEggManager::Crack() {
    int layer = ++crackIndex - Kit::Count(crackSprites);
    if (crackSr) crackSr->sprite = Kit::At(crackSprites, crackIndex);
    for (const auto& piece : Pieces()) {
        piece->SetCollider(false);
        piece->BreakOff(layer);
    }
    if (layer < 0) return;
    if (crackSr) Kit::RestartEffect(crackSr->Owner().Below<ZDEInstantiateParticleSystem>());
    if (dragon) dragon->SetInShell(false);
    if (layer == 0) return;
    if (hammerSocket) hammerSocket->SetCollider(false);
    crackIndex = -1;
}

// ---- while the dragon is away

void ZDCWizardDragonEggManager::StartCoolDown() {
    hasCoolDown = true;
    StopRoutine(coolDown);
    coolDown = StartRoutine(DragonCoolDown());
}

Routine ZDCWizardDragonEggManager::DragonCoolDown() {
    Log::Info(std::to_string(timeRemaining));
    currentTime = Clock::Now();
    co_await Seconds(timeRemaining);
    timeRemaining = dragonCoolDown;
    resetEgg = true;
    hasCoolDown = false;
}

void ZDCWizardDragonEggManager::HandleBeforeSave() {
    if (isHammerDue) PutHammerToPos();
    // Just let go, it may still be turning back from a swing.
    if (Ref<ZDDraggableObject> tool = Hammer(); tool && !Kit::SocketOf(*tool))
        tool->ResetTransScaleAndRotationToDefault();
    if (hasCoolDown) timeRemaining -= static_cast<float>(Clock::Now() - std::exchange(currentTime, Clock::Now()));
}

void ZDCWizardDragonEggManager::HandleAfterLoad() {
    if (!hasCoolDown) return;
    Log::Info("itt");
    StartCoolDown();
}

Routine ZDCWizardDragonEggManager::TailAnimation() {
    if (!tailSr) co_return;
    Ref<ZDEInstantiateParticleSystem> dust = tailSr->Owner().Below<ZDEInstantiateParticleSystem>();
    Kit::PlayEffect(dust);
    Kit::PlaySoundAt(*tailSr, jailBreakSound);
    Kit::FlipBook tail(tailSr, tailSprites);
    co_await tail.Forward(*this, 0.25f);
    Kit::StopEffect(dust);
}

void ZDCWizardDragonEggManager::Describe(TypeBuilder<ZDCWizardDragonEggManager>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardDragonEggManager");
    type.Base<ZDBehaviour>();
    type.Field("hammer", &ZDCWizardDragonEggManager::hammer);
    type.Field("hammerPosition", &ZDCWizardDragonEggManager::hammerPosition);
    type.Field("crackSprites", &ZDCWizardDragonEggManager::crackSprites);
    type.Field("eggs", &ZDCWizardDragonEggManager::eggs);
    type.Field("tailSprites", &ZDCWizardDragonEggManager::tailSprites);
    type.Field("oldEgg", &ZDCWizardDragonEggManager::oldEgg);
    type.Field("hammerSocket", &ZDCWizardDragonEggManager::hammerSocket);
    type.Field("crackSr", &ZDCWizardDragonEggManager::crackSr);
    type.Field("dragon", &ZDCWizardDragonEggManager::dragon);
    type.Field("tailSr", &ZDCWizardDragonEggManager::tailSr);
    type.WorkedOut("hammerOverEgg", &ZDCWizardDragonEggManager::hammerOverEgg);
    type.Field("showTail", &ZDCWizardDragonEggManager::showTail);
    type.Field("crackIndex", &ZDCWizardDragonEggManager::crackIndex);
    type.Field("crackSound", &ZDCWizardDragonEggManager::crackSound);
    type.Field("jailBreakSound", &ZDCWizardDragonEggManager::jailBreakSound);
    type.Field("hammeAppearsSound", &ZDCWizardDragonEggManager::hammeAppearsSound);
    type.Field("timeRemaining", &ZDCWizardDragonEggManager::timeRemaining);
    type.Field("dragonCoolDown", &ZDCWizardDragonEggManager::dragonCoolDown);
    type.Field("resetEgg", &ZDCWizardDragonEggManager::resetEgg);
    type.Field("hasCoolDown", &ZDCWizardDragonEggManager::hasCoolDown);
    type.Method("SelectEgg", &ZDCWizardDragonEggManager::SelectEgg);
    type.Method("ResetEgg", &ZDCWizardDragonEggManager::ResetEgg);
    type.Method("IsEverythingColored", &ZDCWizardDragonEggManager::IsEverythingColored);
    type.Method("PutHammerToPos", &ZDCWizardDragonEggManager::PutHammerToPos);
    type.Method("IsEggHit", &ZDCWizardDragonEggManager::IsEggHit);
    type.Method("Crack", &ZDCWizardDragonEggManager::Crack);
    type.Method("PunchEnded", &ZDCWizardDragonEggManager::PunchEnded);
}
template struct Registered<ZDCWizardDragonEggManager>;
