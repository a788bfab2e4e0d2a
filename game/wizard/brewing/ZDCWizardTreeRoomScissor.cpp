#include "game/wizard/brewing/ZDCWizardTreeRoomScissor.h"
#include "engine/animation/AnimationName.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/menus/currency/Joys.h"

static const ContentName<ZDCWizardTreeRoomScissor> ScissorCuts("G_Event1", NameOf::MachineEvent);

constexpr float BushCuttingRadius = 1.5f;
constexpr Vec3 BushKeyPlace{0, -0.106f, 0}, BushKeyHidden{0, 100, 0};

void ZDCWizardTreeRoomScissor::Start() {
    Kit::FlipBook(bushState).Show(currentBushState);
    // A load may bring the scissors and the socket as new objects.
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCWizardTreeRoomScissor::FindParts);
    FindParts();
}

Ref<ZDSocket> ZDCWizardTreeRoomScissor::KeySocket() const {
    return keySocket.IsAssigned() ? keySocket.Target()->Get<ZDSocket>() : nullptr;
}

void ZDCWizardTreeRoomScissor::FindParts() {
    if (auto socket = KeySocket()) socket->OnReceivedObject.AddOnce(this, &ZDCWizardTreeRoomScissor::HandleKeyReturned);
    zdScissor = scissor.IsAssigned() ? scissor.Target()->Get<ZDDraggableObject>() : nullptr;
    if (!zdScissor) return;
    zdScissor->OnPointerHold.AddOnce(this, &ZDCWizardTreeRoomScissor::HandleScissorsHold);
    zdScissor->OnPointerUp.AddOnce(this, &ZDCWizardTreeRoomScissor::HandleScissorsUp);
}

bool ZDCWizardTreeRoomScissor::IsFullyCut() const { return currentBushState >= Kit::Count(bushState) - 1; }

void ZDCWizardTreeRoomScissor::HandleScissorsHold(Object*, Vec2 position) {
    if (IsFullyCut()) return;
    if ((position - Vec2(Place().WorldPosition())).Length() >= BushCuttingRadius) return StopCutting();
    if (zdScissor) zdScissor->NoteWorkBeside(duration + 0.1f);
    if (!scissorRoutine) scissorRoutine = StartRoutine(CutTheBush());
}

void ZDCWizardTreeRoomScissor::HandleScissorsUp(Object*, Vec2) { StopCutting(); }

void ZDCWizardTreeRoomScissor::StopCutting() { StopRoutine(std::exchange(scissorRoutine, {})); }

Routine ZDCWizardTreeRoomScissor::CutTheBush() {
    Kit::SendToMachine(scissor.Target(), ScissorCuts);
    co_await Seconds(duration);
    scissorRoutine = {};
    Kit::PlaySound(cutBush);
    Kit::FlipBook(bushState).Show(++currentBushState);
    if (!IsFullyCut()) co_return;
    Kit::Enable(Owner().Get<BoxCollider>(), false);
    if (keySocket.IsAssigned()) keySocket.Target()->Place().SetPosition(BushKeyPlace);
    Joys::Celebrate(Place().WorldPosition());
}

void ZDCWizardTreeRoomScissor::HandleKeyReturned(Object*, ZDDraggableObject*) {
    Ref<ZDSocket> socket = KeySocket();
    if (!socket || socket->isRestoring || !IsFullyCut()) return;
    currentBushState = 0;
    Kit::FlipBook(bushState).Show(currentBushState);
    Kit::Enable(Owner().Get<BoxCollider>());
    socket->Place().SetPosition(BushKeyHidden);
}

void ZDCWizardTreeRoomScissor::Describe(TypeBuilder<ZDCWizardTreeRoomScissor>& type) {
    using Self = ZDCWizardTreeRoomScissor;
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardTreeRoomScissor");
    type.Base<Component>();
    type.Field("distance", &Self::distance);
    type.Field("scissor", &Self::scissor);
    type.Field("duration", &Self::duration);
    type.Field("keySocket", &Self::keySocket);
    type.Field("cutBush", &Self::cutBush);
    type.Field("bushState", &Self::bushState);
    type.Field("currentBushState", &Self::currentBushState);
}
template struct Registered<ZDCWizardTreeRoomScissor>;
