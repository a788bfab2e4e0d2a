#include "game/toys/carpentry/ZDECarpentry.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Blend.h"
#include "game/kit/Effects.h"
#include "game/kit/Maths.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/toys/carpentry/ZDECarpentryLog.h"

void ZDECarpentry::Start() {
    picture = &Owner().Below<SpriteRenderer>(Inactive::Include)->Place();
    defaultPosition = picture->Position();
    defaultRotation = picture->Angles();
}

void ZDECarpentry::OnOverSocketHold(Object*, ZDSocket* sock) {
    if (!sock || sock->socketTag != socket.socketTag) return;
    Ref<ZDECarpentryLog> log = sock->Owner().Below<ZDECarpentryLog>();
    if (!log || !log->CanBeWorked(tool)) return;
    SetWorldPosition(sock->WorldPosition() + socket.offset);
    Place().SetAngles({0, 0, socket.rotate});
    isOver = true;
    Draggable()->NoteWork();
    if (std::exchange(alreadyCalled, true)) return;
    lastSocket = sock;
    CallLater(&ZDECarpentry::DelayingAnimation, 1);
}

void ZDECarpentry::OnOverSocketExit(Object*, ZDSocket*) { EndVisit(); }

// A bench that the tool only hovers over reports no exit when the finger lifts.
void ZDECarpentry::OnPointerUp(Object*, Vec2) { EndVisit(); }

void ZDECarpentry::EndVisit() {
    if (std::exchange(isOver, false)) Place().SetAngles({});
    alreadyCalled = false;
    lastSocket = nullptr;
    ResetTool();
}

void ZDECarpentry::ResetTool() {
    CancelCalls(&ZDECarpentry::DelayingAnimation);
    StopRoutines();
    if (!picture) return;
    picture->SetPosition(defaultPosition);
    picture->SetAngles(defaultRotation);
}

void ZDECarpentry::DelayingAnimation() {
    switch (tool) {
    case Tools::hammer: StartRoutine(YMoveHammer()); break;
    case Tools::axe:
    case Tools::screwDriver: StartRoutine(YMoveAxe()); break;
    case Tools::saw:
    case Tools::handsaw: StartRoutine(YMoveHandSaw()); break;
    case Tools::planer: StartRoutine(YMovePlaner()); break;
    }
}

Routine ZDECarpentry::YMoveHammer() { return YStrokes({.turn = -90, .forwardSeconds = 0.12f, .returnSeconds = 0.12f}); }
Routine ZDECarpentry::YMoveAxe() { return YStrokes({.turn = 90, .forwardSeconds = 0.12f, .returnSeconds = 0.12f}); }
Routine ZDECarpentry::YMoveHandSaw() { return YStrokes({.shift = {-0.4f, -0.2f, 0}}); }
Routine ZDECarpentry::YMovePlaner() { return YStrokes({.shift = {-0.4f, 0, 0}, .soundsAtStart = true}); }

void ZDECarpentry::ShowStroke(const Stroke& stroke, float share) {
    picture->SetPosition(defaultPosition + stroke.shift * share);
    picture->SetAngles(defaultRotation + Vec3{0, 0, stroke.turn * share});
}

Routine ZDECarpentry::YStrokes(Stroke stroke) {
    constexpr float ForwardPhase = 0.2f, ReturnPhase = 0.4f;
    ThrowChips();
    for (int i = 0; i < 3; ++i) {
        if (stroke.soundsAtStart) Kit::PlaySound(carpentrySound);
        for (float t : Kit::Blend(ForwardPhase)) {
            ShowStroke(stroke, Kit::Clamp01(1 - (1 - t) * ForwardPhase / stroke.forwardSeconds));
            co_await NextFrame();
        }
        if (!stroke.soundsAtStart) Kit::PlaySound(carpentrySound);
        for (float t : Kit::Blend(ReturnPhase)) {
            ShowStroke(stroke, Kit::Clamp01((1 - t) * ReturnPhase / stroke.returnSeconds));
            co_await NextFrame();
        }
    }
    AfterAnimation();
}

void ZDECarpentry::AfterAnimation() {
    ThrowChips();
    if (Ref<ZDECarpentryLog> log = lastSocket ? lastSocket->Owner().Below<ZDECarpentryLog>() : nullptr)
        log->WorkingOnTheLog(tool);
    Draggable()->NoteUse();
}

void ZDECarpentry::ThrowChips() {
    if (lastSocket) Kit::RestartEffect(lastSocket->Owner().Get<ZDEInstantiateParticleSystem>());
}

void ZDECarpentry::Describe(TypeBuilder<ZDECarpentry>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECarpentry");
    type.Base<ZDInteractive>();
    type.Field("tool", &ZDECarpentry::tool);
    type.Field("socket", &ZDECarpentry::socket);
    type.Field("carpentrySound", &ZDECarpentry::carpentrySound);
    type.Field("isOver", &ZDECarpentry::isOver);
    type.Field("alreadyCalled", &ZDECarpentry::alreadyCalled);
    type.Field("lastSocket", &ZDECarpentry::lastSocket);
    type.Field("defaultPosition", &ZDECarpentry::defaultPosition);
    type.Field("defaultRotation", &ZDECarpentry::defaultRotation);
    type.Method("ResetTool", &ZDECarpentry::ResetTool);
    type.Method("DelayingAnimation", &ZDECarpentry::DelayingAnimation);
}
template struct Registered<ZDECarpentry>;

void Describe(TypeBuilder<ZDECarpentry::Tools>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECarpentry+Tools");
    using enum ZDECarpentry::Tools;
    type.Choice("saw", saw);
    type.Choice("handsaw", handsaw);
    type.Choice("hammer", hammer);
    type.Choice("axe", axe);
    type.Choice("screwDriver", screwDriver);
    type.Choice("planer", planer);
}
template struct Registered<ZDECarpentry::Tools>;
