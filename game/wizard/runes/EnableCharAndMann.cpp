#include "game/wizard/runes/EnableCharAndMann.h"
#include <algorithm>
#include <iterator>
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "game/characters/wearables/ZDECharacterMannequin.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

constexpr Vec3 CalledCharactersPlace{11, 5, 0};  // from the switcher
constexpr size_t MostCalledAtOnce = 6;

static bool IsInFinger(const Ref<SceneObject>& character) {
    Ref<ZDDraggableObject> spirit = character ? character->Get<ZDDraggableObject>() : nullptr;
    return spirit && (spirit->IsPressed() || ZDDraggableObject::IsInFinger(*spirit));
}

void EnableCharAndMann::Start() { CallLater(&EnableCharAndMann::HideMannequins, 1); }

void EnableCharAndMann::HideMannequins() {
    CancelCalls(&EnableCharAndMann::HideMannequins);
    // Hidden ones too: one that was saved while hidden would be lost for good, with all that it wears.
    Scenes::All(mannequins, Where::Loaded, Inactive::Include);
    for (const Ref<ZDECharacterMannequin>& mannequin : mannequins) mannequin->SetActive(false);
}

void EnableCharAndMann::EnableOneChar() {
    if (Ref<SceneObject> character = Kit::At(characters, charIndex)) {
        SceneObject& copy = Copy(*character, WorldPosition3() + CalledCharactersPlace, {});
        Kit::NeverSave(&copy);
        if (Ref<ZDDraggableObject> spirit = copy.Get<ZDDraggableObject>()) {
            spirit->BeginDrop();
            spirit->cameByItself = false;  // it stays in the ring
            // All begin at one point; the next of the same kind would cover the last one.
            if (generatedCharacters.size() >= characters.size())
                spirit->Physics()->SetVelocity({Chance().Between(-1.8f, 1.8f), 2});
        }
        generatedCharacters.emplace_back(&copy);
        if (generatedCharacters.size() > MostCalledAtOnce) SendAway(false);
    }
    charIndex = Kit::Limited(charIndex + 1, Kit::Count(characters));
}

void EnableCharAndMann::DisableOneChar() {
    SendAway(true);
    charIndex = Kit::Limited(charIndex - 1, Kit::Count(characters));
}

// Whom a finger holds stays with it.
void EnableCharAndMann::SendAway(bool isLast) {
    std::vector<Ref<SceneObject>> free;
    std::ranges::remove_copy_if(generatedCharacters, std::back_inserter(free), IsInFinger);
    if (free.empty()) return;
    Ref<SceneObject> character = isLast ? free.back() : free.front();
    std::erase(generatedCharacters, character);
    // A socket goes on counting what is destroyed in it, and a seat would stay taken.
    Ref<ZDDraggableObject> sitter = character ? character->Get<ZDDraggableObject>() : nullptr;
    if (Ref<ZDSocket> seat = sitter ? Kit::SocketOf(*sitter) : nullptr) seat->Remove(sitter);
    Destroy(character);
}

void EnableCharAndMann::EnableOneMannequin() {
    if (mannequins.empty()) HideMannequins();  // somebody quick has pressed already
    ShowMannequin(true);
    mannIndex = Kit::Limited(mannIndex + 1, Kit::Count(mannequins));
}

void EnableCharAndMann::DisableOneMannequin() {
    ShowMannequin(false);
    mannIndex = Kit::Limited(mannIndex - 1, Kit::Count(mannequins));
}

void EnableCharAndMann::ShowMannequin(bool shown) {
    if (Ref<ZDECharacterMannequin> mannequin = Kit::At(mannequins, mannIndex)) mannequin->SetActive(shown);
}

void EnableCharAndMann::Describe(TypeBuilder<EnableCharAndMann>& type) {
    type.Name("Game", "Zandrel.Custom.EnableCharAndMann");
    type.Base<ZDBehaviour>();
    type.Field("characters", &EnableCharAndMann::characters);
    type.Method("EnableOneChar", &EnableCharAndMann::EnableOneChar);
    type.Method("EnableOneMannequin", &EnableCharAndMann::EnableOneMannequin);
    type.Method("DisableOneChar", &EnableCharAndMann::DisableOneChar);
    type.Method("DisableOneMannequin", &EnableCharAndMann::DisableOneMannequin);
}
template struct Registered<EnableCharAndMann>;
