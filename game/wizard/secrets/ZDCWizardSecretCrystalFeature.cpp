#include "game/wizard/secrets/ZDCWizardSecretCrystalFeature.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/behaviours/frames/ZDEObjectAnimation.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Choices.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/menus/currency/Joys.h"
#include "game/wizard/brewing/NamedThings.h"

constexpr float AltarWait = 2, AltarFlash = 0.2f;

bool ZDCWizardSecretCrystalFeature::Receipt::IsScrollFound(std::string_view text) const {
    return text == Kit::NameOfChoice(scroll);
}

bool ZDCWizardSecretCrystalFeature::Receipt::IsCrystalFound(std::string_view text) const {
    return text == Kit::NameOfChoice(crystal);
}

void ZDCWizardSecretCrystalFeature::Start() {
    crystalSocket->OnReceivedObject.Add(this, &ZDCWizardSecretCrystalFeature::CrystalSocket_OnReceivedObject);
    crystalSocket->OnRemovedObject.Add(this, &ZDCWizardSecretCrystalFeature::CrystalSocket_OnRemovedObject);
}

void ZDCWizardSecretCrystalFeature::Update() {
    Kit::Enable(scrollShadow, bool(HeldNamedThing(Kit::IsChoice<ScrollNames>)));
}

ZDCWizardSecretCrystalFeature::ScrollCrystalFound
ZDCWizardSecretCrystalFeature::CheckIfSomethingWasFound(std::string_view text) const {
    for (const Receipt& receipt : receipts) {
        if (receipt.IsScrollFound(text)) return ScrollCrystalFound::scrollWasFound;
        if (receipt.IsCrystalFound(text)) return ScrollCrystalFound::crystalWasFound;
    }
    return ScrollCrystalFound::noneWasFound;
}

// One that still sleeps comes before one that was woken already.
Ref<ZDDraggableObject> ZDCWizardSecretCrystalFeature::FindOnAltar(std::string_view text) const {
    Ref<ZDDraggableObject> found;
    for (const Ref<ZDDraggableObject>& thing : crystalSocket->DraggablesList())
        if (ZDEDataHolder::IsNamed(thing, text) && (!found || ZDEDataHolder::FlagOf(found))) found = thing;
    return found;
}

const ZDCWizardSecretCrystalFeature::Receipt* ZDCWizardSecretCrystalFeature::GetActiveReceipt() const {
    for (const Receipt& receipt : receipts)
        if (FindOnAltar(Kit::NameOfChoice(receipt.scroll)) && FindOnAltar(Kit::NameOfChoice(receipt.crystal)))
            return &receipt;
    return nullptr;
}

void ZDCWizardSecretCrystalFeature::CrystalSocket_OnReceivedObject(Object*, ZDDraggableObject* draggable) {
    Ref<ZDEDataHolder> holder = draggable->Owner().Get<ZDEDataHolder>();
    if (!holder || CheckIfSomethingWasFound(holder->strings) == ScrollCrystalFound::noneWasFound) return;
    StopRoutines();
    StartRoutine(GenerateCrystal());
}

void ZDCWizardSecretCrystalFeature::CrystalSocket_OnRemovedObject(Object*, ZDDraggableObject*) {
    StopRoutines();
    Kit::ClearEffect(psInst);
    if (GetActiveReceipt()) StartRoutine(GenerateCrystal());  // another pair still lies there
}

Routine ZDCWizardSecretCrystalFeature::GenerateCrystal() {
    co_await Seconds(AltarWait);
    const Receipt* receipt = GetActiveReceipt();
    if (!receipt) co_return;
    Ref<ZDDraggableObject> scroll = FindOnAltar(Kit::NameOfChoice(receipt->scroll));
    Ref<ZDDraggableObject> crystal = FindOnAltar(Kit::NameOfChoice(receipt->crystal));
    Ref<ZDEObjectAnimation> animation = crystal->Owner().Below<ZDEObjectAnimation>();
    if (!animation) co_return;
    Kit::PlayEffect(psInst);
    co_await Seconds(AltarFlash);

    if (!std::exchange(crystal->Owner().Get<ZDEDataHolder>()->bools, true)) Joys::Celebrate(animation->WorldPosition());
    Kit::PlaySoundAt(*this, createSound);
    animation->PlayTheAnimation();
    if (scroll) scroll->DestroyMe();  // its leaving the socket clears the effect
}

void Describe(TypeBuilder<ZDCWizardSecretCrystalFeature::ScrollNames>& type) {
    using enum ZDCWizardSecretCrystalFeature::ScrollNames;
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardSecretCrystalFeature+ScrollNames");
    type.Choice("scrollYellow_secretRoom", scrollYellow_secretRoom);
    type.Choice("scrollPink_secretRoom", scrollPink_secretRoom);
    type.Choice("scrollGreen_secretRoom", scrollGreen_secretRoom);
    type.Choice("scrollBlue_secretRoom", scrollBlue_secretRoom);
}
template struct Registered<ZDCWizardSecretCrystalFeature::ScrollNames>;

void Describe(TypeBuilder<ZDCWizardSecretCrystalFeature::CrystalNames>& type) {
    using enum ZDCWizardSecretCrystalFeature::CrystalNames;
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardSecretCrystalFeature+CrystalNames");
    type.Choice("crystalYellow_secretRoom", crystalYellow_secretRoom);
    type.Choice("crystalPink_secretRoom", crystalPink_secretRoom);
    type.Choice("crystalGreen_secretRoom", crystalGreen_secretRoom);
    type.Choice("crystalBlue_secretRoom", crystalBlue_secretRoom);
}
template struct Registered<ZDCWizardSecretCrystalFeature::CrystalNames>;

void ZDCWizardSecretCrystalFeature::Receipt::Describe(TypeBuilder<Receipt>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardSecretCrystalFeature+Receipt");
    type.Field("crystal", &Receipt::crystal);
    type.Field("scroll", &Receipt::scroll);
}
template struct Registered<ZDCWizardSecretCrystalFeature::Receipt>;

void ZDCWizardSecretCrystalFeature::Describe(TypeBuilder<ZDCWizardSecretCrystalFeature>& type) {
    using Self = ZDCWizardSecretCrystalFeature;
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardSecretCrystalFeature");
    type.Base<Component>();
    type.Field("scrollPink", &Self::scrollPink);
    type.Field("scrollYellow", &Self::scrollYellow);
    type.Field("scrollBlue", &Self::scrollBlue);
    type.Field("scrollGreen", &Self::scrollGreen);
    type.Field("scrollShadow", &Self::scrollShadow);
    type.Field("crystalSocket", &Self::crystalSocket);
    type.Field("receipts", &Self::receipts);
    type.Field("psInst", &Self::psInst);
    type.Field("createSound", &Self::createSound);
}
template struct Registered<ZDCWizardSecretCrystalFeature>;
