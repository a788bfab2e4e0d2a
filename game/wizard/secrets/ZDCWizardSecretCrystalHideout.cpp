#include "game/wizard/secrets/ZDCWizardSecretCrystalHideout.h"
#include "engine/animation/AnimationName.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Effects.h"
#include "game/kit/FlipBook.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/menus/currency/Joys.h"

static const ContentName<ZDCWizardSecretCrystalHideout> ToolDigs("G_Event1", NameOf::MachineEvent),
    ToolRests("G_Event2", NameOf::MachineEvent), ToolIsFree("isFalse", NameOf::MachineEvent);

constexpr float MoundReach = 1, SecondsForADig = 1;
constexpr Vec3 CrystalBuried{0, 100, 0};

void ZDCWizardSecretCrystalHideout::Start() {
    if (clickable) clickable->OnPointerDown.Add(this, &ZDCWizardSecretCrystalHideout::Clickable_OnPointerDown);
    if (crystalSocket)
        crystalSocket->OnReceivedObject.Add(this, &ZDCWizardSecretCrystalHideout::CrystalSocket_OnReceivedObject);
    // A load may bring the shovels as new objects.
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCWizardSecretCrystalHideout::FindShovels);
    FindShovels();
}

void ZDCWizardSecretCrystalHideout::CrystalSocket_OnReceivedObject(Object*, ZDDraggableObject*) {
    if (crystalSocket->isRestoring || !IsDugOut()) return;
    stateIndex = 0;
    Kit::FlipBook(animationSceneObjects).Show(stateIndex);
    crystalSocket->Place().SetPosition(CrystalBuried);
    Kit::RestartEffect(psInst);
    Kit::PlaySoundAt(*this, digDirtSound);
}

void ZDCWizardSecretCrystalHideout::FindShovels() {
    for (SceneObject* object : {shovel.Target(), shovel2.Target()})
        if (Ref<ZDDraggableObject> zdo = object ? object->Get<ZDDraggableObject>() : nullptr) {
            zdo->OnPointerHold.AddOnce(this, &ZDCWizardSecretCrystalHideout::Zdo_OnPointerHold);
            zdo->OnPointerUp.AddOnce(this, &ZDCWizardSecretCrystalHideout::Zdo_OnPointerUp);
        }
}

bool ZDCWizardSecretCrystalHideout::IsDugOut() const { return stateIndex >= Kit::Count(animationSceneObjects) - 1; }

void ZDCWizardSecretCrystalHideout::Clickable_OnPointerDown(Object*, Vec2) { MakeTheAnimation(); }

void ZDCWizardSecretCrystalHideout::Zdo_OnPointerHold(Object* sender, Vec2 position) {
    auto* zdo = dynamic_cast<ZDDraggableObject*>(sender);
    if (!zdo || IsDugOut()) return;
    if ((Vec3(position, 0) - Place().WorldPosition()).Length() < MoundReach) {
        zdo->NoteWorkBeside(SecondsForADig - 0.1f);  // let go, it would else begin the next dig
        zdo->Place().SetWorldPosition(Place().WorldPosition());
        if (showelRoutine) return;
        digger = zdo;
        Kit::SendToMachine(&zdo->Owner(), ToolDigs);
        showelRoutine = StartRoutine(Showling(&zdo->Owner()));
    } else if (showelRoutine && digger.Get() == zdo) {  // the other shovel, in another finger, stops nothing
        StopRoutine(std::exchange(showelRoutine, {}));
        Kit::SendToMachine(&zdo->Owner(), ToolRests);
    }
}

void ZDCWizardSecretCrystalHideout::Zdo_OnPointerUp(Object* sender, Vec2) {
    if (auto* zdo = dynamic_cast<ZDDraggableObject*>(sender)) Kit::SendToMachine(&zdo->Owner(), ToolRests);
}

Routine ZDCWizardSecretCrystalHideout::Showling(Ref<SceneObject> tool) {
    co_await NextFrame();
    Kit::SendToMachine(tool, ToolIsFree);
    co_await Seconds(SecondsForADig);
    showelRoutine = {};
    Kit::RestartEffect(psInst);
    Kit::PlaySoundAt(*this, digDirtSound);
    MakeTheAnimation();
}

void ZDCWizardSecretCrystalHideout::MakeTheAnimation() {
    Kit::FlipBook frames(animationSceneObjects);
    frames.HideAll();
    if (!IsDugOut()) {
        Kit::PlaySound(digDirtSound);
        frames.Show(++stateIndex);
        if (IsDugOut()) Joys::Celebrate(Place().WorldPosition());
    }
    if (IsDugOut()) MoveSocket();
}

void ZDCWizardSecretCrystalHideout::MoveSocket() {
    if (crystalSocket) crystalSocket->Place().SetPosition(crystalSocketPosition);
}

void ZDCWizardSecretCrystalHideout::Describe(TypeBuilder<ZDCWizardSecretCrystalHideout>& type) {
    using Self = ZDCWizardSecretCrystalHideout;
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardSecretCrystalHideout");
    type.Base<Component>();
    type.Field("shovel", &Self::shovel);
    type.Field("shovel2", &Self::shovel2);
    type.Field("psInst", &Self::psInst);
    type.Field("animationSceneObjects", &Self::animationSceneObjects);
    type.Field("stateIndex", &Self::stateIndex);
    type.Field("clickable", &Self::clickable);
    type.Field("crystalSocket", &Self::crystalSocket);
    type.Field("crystalSocketPosition", &Self::crystalSocketPosition);
    type.Field("digDirtSound", &Self::digDirtSound);
}
template struct Registered<ZDCWizardSecretCrystalHideout>;
