#include "game/wizard/workshop/ZDCWizardHammer.h"
#include <utility>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/kit/Colors.h"
#include "game/kit/Effects.h"
#include "game/kit/Lists.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCWizardHammer::Wake() {
    Fill(socket);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDCWizardHammer::AbortBlow);
    if (socket) socket->OnDraggableEnterOverMe.Add(this, &ZDCWizardHammer::ToolEnters);
}

// What only hovers over the anvil is a tool: a hammer from elsewhere strikes just as well.
void ZDCWizardHammer::ToolEnters(Object*, ZDDraggableObject* tool, Vec2) {
    const ZDSocketTag* tag = tool->ContainsSocketTag(socket->socketTag);
    if (!tag || !tag->onlyDetectHover) return;
    tool->OnOverSocketHold.AddOnce(this, &ZDCWizardHammer::SocketHold);
    tool->OnOverSocketExit.AddOnce(this, &ZDCWizardHammer::SocketExit);
    tool->OnPointerUp.AddOnce(this, &ZDCWizardHammer::PointerUp);
}

void ZDCWizardHammer::SocketHold(Object* sender, ZDSocket* over) {
    Ref<ZDDraggableObject> tool = dynamic_cast<ZDDraggableObject*>(sender);
    if (over != socket.Get() || over->socketTag != socketTagName.socketTag) return;
    if (socket->Count() == 0 || Kit::Contains(spent, tool)) return;
    if (!blow) {
        hammer = tool;
        blow = StartRoutine(Animate());
    }
    tool->NoteWork();
    if (hammer == tool) tool->SetWorldPosition(hammerPlace->WorldPosition());
}

void ZDCWizardHammer::SocketExit(Object* sender, ZDSocket* left) {
    if (hammer.Get() == sender && left == socket.Get()) AbortBlow();
}

// A blow goes on when the hammer is let go over the anvil.
void ZDCWizardHammer::PointerUp(Object* sender, Vec2) {
    std::erase_if(spent, [&](const Ref<ZDDraggableObject>& tool) { return !tool || tool.Get() == sender; });
}

Routine ZDCWizardHammer::Animate() {
    co_await Seconds(0.5f);
    if (hammer && hammer->isMoving)
        Tweens::Start(&hammer->Owner(), {.kind = TweenKind::RotateTo, .to = Vec3{0, 0, 15}, .time = 0.3f});
    co_await Seconds(0.2f);
    if (hammer) Tweens::Start(&hammer->Owner(), {.kind = TweenKind::RotateTo, .to = Vec3{0, 0, 0}});
    co_await Seconds(0.2f);
    Strike();
    co_await Seconds(0.05f);
    RemoveStruck();
    blow = {};
    if (hammer && hammer->isMoving) spent.push_back(hammer);
    if (hammer) hammer->NoteUse();
}

void ZDCWizardHammer::Strike() {
    Kit::PlaySound(hitSound);
    Kit::RestartEffect(hammerParticle);
    struck = socket->FirstChild();
    if (!struck) return;
    Ref<SpriteRenderer> picture = struck->Owner().Below<SpriteRenderer>();
    bool isYellow = picture && Kit::IsSameColor(picture->color, yellowColor);
    Ref<ZDClickSpawner> spawner = isYellow ? smallDecorSpawner : bigDecorSpawner;
    if (!spawner || !spawner->GenerateNewItem()) return;
    Kit::PlaySound(doneSound);
    Kit::RestartEffect(isYellow ? smallDecorParticle : bigDecorParticle);
}

void ZDCWizardHammer::RemoveStruck() {
    if (Ref<ZDDraggableObject> item = std::exchange(struck, nullptr)) item->DestroyMe();
}

void ZDCWizardHammer::AbortBlow() {
    if (blow) {
        StopRoutine(std::exchange(blow, {}));
        RemoveStruck();
    }
    if (!hammer || hammer->HaveASocketParent()) return;  // else it may still be on its way back from a blow
    Tweens::Stop(&hammer->Owner(), TweenKind::RotateTo);
    hammer->SetLocalRotation(0);
}

void ZDCWizardHammer::Describe(TypeBuilder<ZDCWizardHammer>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardHammer");
    type.Base<ZDBehaviour>();
    type.WorkedOut("isIn", &ZDCWizardHammer::isIn);
    type.Field("yellowColor", &ZDCWizardHammer::yellowColor);
    type.Field("doneSound", &ZDCWizardHammer::doneSound);
    type.Field("hitSound", &ZDCWizardHammer::hitSound);
    type.Field("hammerPlace", &ZDCWizardHammer::hammerPlace);
    type.Field("socketTagName", &ZDCWizardHammer::socketTagName);
    type.Field("draggable", &ZDCWizardHammer::draggable);
    type.Field("smallDecorSpawner", &ZDCWizardHammer::smallDecorSpawner);
    type.Field("bigDecorSpawner", &ZDCWizardHammer::bigDecorSpawner);
    type.Field("smallDecorParticle", &ZDCWizardHammer::smallDecorParticle);
    type.Field("bigDecorParticle", &ZDCWizardHammer::bigDecorParticle);
    type.Field("hammerParticle", &ZDCWizardHammer::hammerParticle);
}
template struct Registered<ZDCWizardHammer>;
