#include "game/wizard/secrets/ZDCWizardPotionMerger.h"
#include <algorithm>
#include <array>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/behaviours/frames/ZDEClickObjectAnimation.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/kit/Choices.h"
#include "game/kit/Effects.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/wizard/brewing/NamedThings.h"

namespace {
constexpr float SecondsBeforeMerging = 3;

bool IsElement(std::string_view text, ZDCWizardPotionMerger::Elements element) {
    std::string_view name = Kit::NameOfChoice(element);
    return text.size() == name.size() && Kit::NameContains(text, name);
}

bool IsAnyElement(std::string_view text) {
    using enum ZDCWizardPotionMerger::Elements;
    return std::ranges::any_of(std::array{earth, water, wind, fire}, [&](auto each) { return IsElement(text, each); });
}

std::string ElementIn(const ZDSocket& socket) {
    Ref<ZDEDataHolder> holder = socket.Owner().Below<ZDEDataHolder>();
    return holder ? holder->strings : "";
}
}

bool ZDCWizardPotionMerger::ElementRecipes::CanForge(std::string_view element1, std::string_view element2) const {
    auto fits = [this](std::string_view first, std::string_view second) {
        return IsElement(first, firstElement) &&
               (IsElement(second, secondElement) || (firstElement == secondElement && second.empty()));
    };
    return fits(element1, element2) || fits(element2, element1);
}

Ref<ZDClickSpawner> ZDCWizardPotionMerger::GetSpawner(std::string_view leftText, std::string_view rightText) const {
    for (const ElementRecipes& recipe : elementRecipes)
        if (recipe.CanForge(leftText, rightText)) return recipe.resultElement;
    return nullptr;
}

void ZDCWizardPotionMerger::Start() {
    for (ZDSocket* socket : {leftSocket, rightSocket})
        socket->OnReceivedObject.Add(this, &ZDCWizardPotionMerger::Socket_OnReceivedObject);
}

// Also for what a load puts back: a merge that a restart cut off begins again.
void ZDCWizardPotionMerger::Socket_OnReceivedObject(Object*, ZDDraggableObject*) {
    StopRoutine(bottleSpawnRoutine);
    bottleSpawnRoutine = StartRoutine(SpawnBottles());
}

Routine ZDCWizardPotionMerger::SpawnBottles() {
    co_await Seconds(SecondsBeforeMerging);
    // Somebody slow is still bringing the other one.
    while ((leftSocket->Count() == 0 || rightSocket->Count() == 0) && HeldNamedThing(IsAnyElement))
        co_await NextFrame();
    Ref<ZDClickSpawner> spawner = GetSpawner(ElementIn(*leftSocket), ElementIn(*rightSocket));
    if (!spawner) co_return;
    Kit::RestartEffect(psInst);
    spawner->GenerateNewItem();
    for (ZDSocket* socket : {leftSocket, rightSocket})
        if (auto ingredient = socket->Owner().Below<ZDDraggableObject>()) ingredient->DestroyMe();
    Kit::PlaySoundAt(*this, createPotionSound);
}

void Describe(TypeBuilder<ZDCWizardPotionMerger::Elements>& type) {
    using enum ZDCWizardPotionMerger::Elements;
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardPotionMerger+Elements");
    type.Choice("earth", earth);
    type.Choice("water", water);
    type.Choice("wind", wind);
    type.Choice("fire", fire);
}
template struct Registered<ZDCWizardPotionMerger::Elements>;

void ZDCWizardPotionMerger::ElementRecipes::Describe(TypeBuilder<ElementRecipes>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardPotionMerger+ElementRecipes");
    type.Field("firstElement", &ElementRecipes::firstElement);
    type.Field("secondElement", &ElementRecipes::secondElement);
    type.Field("resultElement", &ElementRecipes::resultElement);
}
template struct Registered<ZDCWizardPotionMerger::ElementRecipes>;

void ZDCWizardPotionMerger::Describe(TypeBuilder<ZDCWizardPotionMerger>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardPotionMerger");
    type.Base<Component>();
    type.Field("leftSocket", &ZDCWizardPotionMerger::leftSocket);
    type.Field("rightSocket", &ZDCWizardPotionMerger::rightSocket);
    type.Field("spawningSocket", &ZDCWizardPotionMerger::spawningSocket);
    type.Field("psInst", &ZDCWizardPotionMerger::psInst);
    type.Field("clickObjectAnimation", &ZDCWizardPotionMerger::clickObjectAnimation);
    type.Field("elementRecipes", &ZDCWizardPotionMerger::elementRecipes);
    type.Field("createPotionSound", &ZDCWizardPotionMerger::createPotionSound);
}
template struct Registered<ZDCWizardPotionMerger>;
