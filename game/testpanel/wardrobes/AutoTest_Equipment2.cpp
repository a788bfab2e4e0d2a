#include "game/testpanel/wardrobes/AutoTest_Equipment2.h"
#include <map>
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Dropdown.h"
#include "game/characters/CharacterSocketData.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/wearables/ZDECharacterMannequin.h"
#include "game/characters/wearables/ZDEClothing.h"
#include "game/characters/wearables/ZDEGlasses.h"
#include "game/characters/wearables/ZDEGloves.h"
#include "game/characters/wearables/ZDEHat.h"
#include "game/characters/wearables/ZDEMask.h"
#include "game/characters/wearables/ZDENeck.h"
#include "game/characters/wearables/ZDEShoes.h"
#include "game/characters/wearables/ZDEWig.h"

template <class T> void AutoTest_Equipment2::ListClothItems() {
    for (const Ref<T>& each : GetSortedComponentList<T>()) AddItem(*each, each->GetSpriteRenderer());
}

void AutoTest_Equipment2::ListOutfits(bool forBabies) {
    for (const auto& outfit : GetSortedComponentList<ZDEClothing>()) {
        if (outfit->babySize != forBabies) continue;
        const Ref<SceneObject> standing = (forBabies ? outfit->babySet : outfit->adultSet).standing;
        AddItem(*outfit, standing ? standing->Below<SpriteRenderer>(Inactive::Include) : nullptr);
    }
    constexpr int Baby = static_cast<int>(CharacterBodyType::Baby);
    for (int i = 0; i < std::ssize(tglFilters); ++i) AllowToggle(i, forBabies ? i == Baby : i < Baby);
}

void AutoTest_Equipment2::ListItems() {
    if (type == "OUTFITS" || type == "OUTFITS2") ListOutfits(type == "OUTFITS2");
    else if (type == "GLOVES") ListClothItems<ZDEGloves>();
    else if (type == "WIGS") ListClothItems<ZDEWig>();
    else if (type == "HATS") ListClothItems<ZDEHat>();
    else if (type == "MASKS") ListClothItems<ZDEMask>();
    else if (type == "GLASSES") ListClothItems<ZDEGlasses>();
    else if (type == "NECKS") ListClothItems<ZDENeck>();
    else if (type == "SHOES")
        for (const auto& pair : GetSortedComponentList<ZDEShoes>()) AddItem(*pair, pair->shoesStates.LeftRenderer);
}

bool AutoTest_Equipment2::ListWearers() {
    enum Filter { Everybody, OnlyMale, OnlyFemale, Mannequins };
    const int filter = ddnFilters->Value();
    isCharacter = filter < Mannequins;
    characters.clear();
    mannequins.clear();
    if (isCharacter) characters = GetSortedComponentList<ZDECharacterController>();
    else mannequins = GetSortedComponentList<ZDECharacterMannequin>();
    std::erase_if(characters, [&](const auto& doll) {
        // The travel bag has a disabled controller, by which it travels as dolls do.
        return !doll->IsEnabled() || filter == (doll->gender == CharacterGender::Male ? OnlyFemale : OnlyMale);
    });
    AddWearers(characters);
    AddWearers(mannequins);
    return isCharacter;
}

void AutoTest_Equipment2::Adopt(SceneObject& copy) {
    currentCharacter = copy.Get<ZDECharacterController>();
    currentMannequin = copy.Get<ZDECharacterMannequin>();
}

AutoTestWardrobe::Target AutoTest_Equipment2::FindTarget() {
    if (!currentCharacter && !currentMannequin) return {};
    const CharacterSocketData& body = currentCharacter ? currentCharacter->socketData : currentMannequin->socketData;
    std::map<std::string, Target> targets{
        {"OUTFITS", {body.outfit}},     {"OUTFITS2", {body.outfit}}, {"SHOES", {body.shoes}},
        {"WIGS", {body.wig, body.hat}}, {"HATS", {body.hat}},        {"MASKS", {body.mask}},
        {"GLASSES", {body.glasses}},    {"NECKS", {body.neck}},      {"GLOVES", {body.gloveLeft, body.gloveRight}}};
    return targets[type];
}

void AutoTest_Equipment2::StateCharacters(CharState state) {
    if (!currentCharacter) return;
    if (state == CharState::Sitting) currentCharacter->ChangeToSit();
    else if (state == CharState::Standing) currentCharacter->ChangeToStanding();
}

void AutoTest_Equipment2::TogglePosture() {
    const bool sits = currentCharacter && currentCharacter->charState() == CharState::Sitting;
    StateCharacters(sits ? CharState::Standing : CharState::Sitting);
}

Routine AutoTest_Equipment2::YSlideShow() {
    using enum Show;
    // By the entries of the two dropdowns.
    static const std::vector ofDolls{PosturesOfWearers, ItemsOfWearers, PosturesOfWearers, Wearers, Items, Postures};
    static const std::vector ofMannequins{Wearers, Wearers, Items};

    const int firstItem = item < std::ssize(items) ? item : 0;
    for (bool isFirstOfTwo = true; playing; isFirstOfTwo = !isFirstOfTwo) {
        co_await Seconds(SecondsBetweenSlides());
        const Show show = isCharacter ? ofDolls.at(ddnSlideShow0->Value()) : ofMannequins.at(ddnSlideShow1->Value());
        if (isFirstOfTwo && (show == PosturesOfWearers || show == Postures)) TogglePosture();
        if (show == Items || show == ItemsOfWearers) AdvanceItem(1);

        const bool isWearerDone = show == Wearers || (show == PosturesOfWearers && !isFirstOfTwo) ||
                                  (show == ItemsOfWearers && item == firstItem);
        if (!isWearerDone) continue;
        AdvancePerson(1);
        co_await NextFrame();
        co_await NextFrame();
        SelectItem(item);
    }
}

void AutoTest_Equipment2::Describe(TypeBuilder<AutoTest_Equipment2>& type) {
    type.Name("Game", "AutoTest_Equipment2");
    type.Base<AutoTestWardrobe>();
    type.NeverSaved();
    type.Field("characters", &AutoTest_Equipment2::characters);
    type.Field("mannequins", &AutoTest_Equipment2::mannequins);
    type.Field("currentCharacter", &AutoTest_Equipment2::currentCharacter);
    type.Field("currentMannequin", &AutoTest_Equipment2::currentMannequin);
    type.Field("isCharacter", &AutoTest_Equipment2::isCharacter);
}
template struct Registered<AutoTest_Equipment2>;
