#include "game/fairy/glade/ZDCFairyTubes.h"
#include <utility>
#include "engine/animation/AnimationName.h"
#include "engine/animation/StateMachine.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Blend.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

static const ContentName<ZDCFairyTubes> FireflyFlask("FIREFLYFLASK", NameOf::PartOfObject),
    FlaskIsLoaded("canShootMissile", NameOf::MachineVariable), FlaskColour("numberOfParticle", NameOf::MachineVariable),
    FlaskIsFilled("OnTrigger", NameOf::MachineEvent);

void ZDCFairyTubes::Start() {
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCFairyTubes::ZDSharing_OnAfterLoad);
    Attach();
}

void ZDCFairyTubes::ZDSharing_OnAfterLoad() {
    if (!rSocket.IsAssigned()) return Log::Info("ZDCFairyTubes : rSocket has no value.", this);
    Attach();
}

void ZDCFairyTubes::Attach() {
    Ref<ZDSocket> known = std::exchange(sock, rSocket.GetTarget<ZDSocket>());
    if (!sock || sock == known) return;
    sock->OnReceivedObject.AddOnce(this, &ZDCFairyTubes::Sock_OnReceivedObject);
    sock->OnRemovedObject.AddOnce(this, &ZDCFairyTubes::Sock_OnRemovedObject);
    sock->draggableIgnoreInterogations.Add(this, &ZDCFairyTubes::Sock_Ignore_Draggable);
    // A socket that was loaded has taken its flask already, and that one may have been saved before it was full.
    if (auto flask = sock->FirstChild()) Sock_OnReceivedObject(sock, flask);
}

bool ZDCFairyTubes::Sock_Ignore_Draggable(ZDDraggableObject* dho, Vec2) {
    Ref<StateMachine> machine = dho->Owner().Get<StateMachine>();
    return !Kit::NameContains(dho->Owner().name, FireflyFlask) || !machine || machine->Get<bool>(FlaskIsLoaded);
}

void ZDCFairyTubes::OnPointerDown(Object*, Vec2) {
    ac.Play(*this, sound);
    if (wheel && !isTurning && !(sock && sock->Count() > 0)) StartRoutine(RotateWheel());
}

Routine ZDCFairyTubes::RotateWheel() {
    Kit::TapLock lock(wheel->Owner());
    isTurning = true;
    ShowJar(numberClicked);
    numberClicked = Kit::Wrapped(numberClicked + 1, Kit::Count(containerSprites));

    Vec3 begin = wheel->Angles();
    for (float t : Kit::Blend(0.4f)) {
        wheel->SetAngles({begin.x, begin.y, begin.z - Step() * t});
        co_await NextFrame();
    }
    isTurning = false;
}

float ZDCFairyTubes::Step() const { return circleStates == 0 ? 0 : static_cast<float>(360 / circleStates); }

void ZDCFairyTubes::TakeUpState(int state) {
    const int turns = state - numberClicked;
    numberClicked = Kit::Wrapped(state, Kit::Count(containerSprites));
    ShowJar(Kit::Wrapped(state - 1, Kit::Count(containerSprites)));
    if (wheel) wheel->SetAngles(wheel->Angles() - Vec3{0, 0, Step() * static_cast<float>(turns)});
}

void ZDCFairyTubes::ShowJar(int jar) {
    if (containers && Kit::Has(containerSprites, jar)) containers->sprite = Kit::At(containerSprites, jar);
    for (const Ref<ParticleSystem>& fireflies : containerParticles)
        if (fireflies) fireflies->Stop();
    if (Ref<ParticleSystem> fireflies = Kit::At(containerParticles, jar)) fireflies->Play();
}

void ZDCFairyTubes::Sock_OnReceivedObject(Object*, ZDDraggableObject* dho) {
    if (Sock_Ignore_Draggable(dho, {})) return;
    if (wheel) whileFilling = Kit::TapLock(wheel->Owner());
    pourac.Loop(*this, pourSound);
    particleSystemAdder = StartRoutine(AddParticleSystem(dho, 0.7f));
}

Routine ZDCFairyTubes::AddParticleSystem(Ref<ZDDraggableObject> dho, float time) {
    co_await Seconds(time);
    pourac.FadeOut(1);
    Ref<StateMachine> machine = dho ? dho->Owner().Get<StateMachine>() : nullptr;
    if (!machine) co_return;
    machine->Set(FlaskColour, numberClicked);
    machine->Set(FlaskIsLoaded, true);
    machine->SendEvent(FlaskIsFilled);
}

void ZDCFairyTubes::Sock_OnRemovedObject(Object*, ZDDraggableObject*) {
    StopRoutine(particleSystemAdder);
    whileFilling = {};
    pourac.Stop();
}

void ZDCFairyTubes::Describe(TypeBuilder<ZDCFairyTubes>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyTubes");
    type.Base<ZDInteractive>();
    type.Field("rSocket", &ZDCFairyTubes::rSocket);
    type.Field("wheel", &ZDCFairyTubes::wheel);
    type.Field("containers", &ZDCFairyTubes::containers);
    type.Field("circleStates", &ZDCFairyTubes::circleStates);
    type.Field("sound", &ZDCFairyTubes::sound);
    type.Field("pourSound", &ZDCFairyTubes::pourSound);
    type.Field("numberClicked", &ZDCFairyTubes::numberClicked);
    type.Field("containerSprites", &ZDCFairyTubes::containerSprites);
    type.Field("containerParticles", &ZDCFairyTubes::containerParticles);
}
template struct Registered<ZDCFairyTubes>;
