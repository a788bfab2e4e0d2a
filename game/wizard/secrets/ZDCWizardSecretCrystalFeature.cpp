#include "game/wizard/secrets/ZDCWizardSecretCrystalFeature.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/behaviours/frames/ZDEObjectAnimation.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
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
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCWizardSecretCrystalFeature::GetAllScrolls);
    GetAllScrolls();
}

void ZDCWizardSecretCrystalFeature::GetAllScrolls() {
    draggables = FindNamedThings(Kit::IsChoice<ScrollNames>);
    for (const auto& scroll : draggables) {
        scroll->OnPointerDown.AddOnce(this, &ZDCWizardSecretCrystalFeature::Scroll_OnPointerDown);
        scroll->OnPointerUp.AddOnce(this, &ZDCWizardSecretCrystalFeature::Scroll_OnPointerUp);
    }
}

void ZDCWizardSecretCrystalFeature::Scroll_OnPointerDown(Object*, Vec2) { Kit::Enable(scrollShadow); }

void ZDCWizardSecretCrystalFeature::Scroll_OnPointerUp(Object*, Vec2) { Kit::Enable(scrollShadow, false); }

ZDCWizardSecretCrystalFeature::ScrollCrystalFound
ZDCWizardSecretCrystalFeature::CheckIfSomethingWasFound(std::string_view text, ZDDraggableObject* draggable,
                                                        bool isReceived) {
    for (Receipt& receipt : receipts) {
        if (receipt.IsScrollFound(text)) {
            receipt.scrollDraggable = draggable;
            receipt.scrollWasFound = isReceived;
            return ScrollCrystalFound::scrollWasFound;
        }
        if (receipt.IsCrystalFound(text)) {
            receipt.crystalDraggable = draggable;
            receipt.crystalWasFound = isReceived;
            return ScrollCrystalFound::crystalWasFound;
        }
    }
    return ScrollCrystalFound::noneWasFound;
}

const ZDCWizardSecretCrystalFeature::Receipt* ZDCWizardSecretCrystalFeature::GetActiveReceipt() const {
    for (const Receipt& receipt : receipts)
        if (receipt.scrollWasFound && receipt.crystalWasFound) return &receipt;
    return nullptr;
}

void ZDCWizardSecretCrystalFeature::CrystalSocket_OnReceivedObject(Object*, ZDDraggableObject* draggable) {
    Ref<ZDEDataHolder> holder = draggable->Owner().Below<ZDEDataHolder>();
    if (!holder || holder->bools) return;
    if (CheckIfSomethingWasFound(holder->strings, draggable, true) == ScrollCrystalFound::noneWasFound) return;
    StopRoutines();
    StartRoutine(GenerateCrystal());
}

void ZDCWizardSecretCrystalFeature::CrystalSocket_OnRemovedObject(Object*, ZDDraggableObject* draggable) {
    StopRoutines();
    Kit::ClearEffect(psInst);
    if (Ref<ZDEDataHolder> holder = draggable ? draggable->Owner().Below<ZDEDataHolder>() : nullptr)
        CheckIfSomethingWasFound(holder->strings, draggable, false);
    if (GetActiveReceipt()) StartRoutine(GenerateCrystal());  // another pair still lies there
}

Routine ZDCWizardSecretCrystalFeature::GenerateCrystal() {
    co_await Seconds(AltarWait);
    const Receipt* receipt = GetActiveReceipt();
    if (!receipt || !receipt->crystalDraggable) co_return;
    Ref<ZDDraggableObject> scroll = receipt->scrollDraggable;
    Ref<ZDEObjectAnimation> animation = receipt->crystalDraggable->Owner().Below<ZDEObjectAnimation>();
    Ref<ZDEDataHolder> holder = receipt->crystalDraggable->Owner().Get<ZDEDataHolder>();
    if (!animation || !holder) co_return;
    Kit::PlayEffect(psInst);
    co_await Seconds(AltarFlash);

    if (!std::exchange(holder->bools, true)) Joys::Celebrate(animation->WorldPosition());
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
