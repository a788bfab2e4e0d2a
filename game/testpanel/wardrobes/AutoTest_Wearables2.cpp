#include "game/testpanel/wardrobes/AutoTest_Wearables2.h"
#include <map>
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Dropdown.h"
#include "game/characters/pets/PetSocketData.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/characters/pets/ZDEPetMannequin.h"
#include "game/characters/pets/ZDEPetWearable.h"
#include "game/characters/rules/ZDEDraggableTransformer.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/SensitiveType.h"
#include "game/core/sockets/ZDSocket.h"

bool AutoTest_Wearables2::IsValidWearable(const ZDEPetWearable& wearable, const std::string& socketType) {
    const auto thing = wearable.Owner().Get<ZDDraggableObject>();
    return thing && thing->ContainsSocketTag(SensitiveType{socketType});
}

void AutoTest_Wearables2::ListItems() {
    std::map<std::string, std::string> socketTypes{{"OUTFITS", "Pets\\PetWearOutfit"},
                                                   {"FEET", "Pets\\PetWearFeetFront"},
                                                   {"HATS", "Pets\\PetWearHats"},
                                                   {"COLLARS", "Pets\\PetWearCollar"},
                                                   {"GLASSES", "Pets\\PetWearGlasses"}};
    for (const auto& wearable : GetSortedComponentList<ZDEPetWearable>())
        if (IsValidWearable(*wearable, socketTypes[type]))
            AddItem(*wearable, wearable->folded ? wearable->folded->Below<SpriteRenderer>(Inactive::Include) : nullptr);
}

bool AutoTest_Wearables2::ListWearers() {
    isPet = ddnFilters->Value() == 0;
    pets.clear();
    mannequins.clear();
    if (isPet) pets = GetSortedComponentList<ZDEPetController>();
    else mannequins = GetSortedComponentList<ZDEPetMannequin>();
    AddWearers(pets);
    AddWearers(mannequins);
    return isPet;
}

void AutoTest_Wearables2::Adopt(SceneObject& copy) {
    currentPet = copy.Get<ZDEPetController>();
    currentMannequin = copy.Get<ZDEPetMannequin>();
}

AutoTestWardrobe::Target AutoTest_Wearables2::FindTarget() {
    if (!currentPet && !currentMannequin) return {};
    const PetSocketData& body = currentPet ? currentPet->socketData : currentMannequin->socketData;
    std::map<std::string, Target> targets{{"OUTFITS", {body.outfit}},
                                          {"FEET", {body.shoesFront, body.shoesBack}},
                                          {"HATS", {body.hat}},
                                          {"COLLARS", {body.neck}},
                                          {"GLASSES", {body.glasses}}};
    return targets[type];
}

void AutoTest_Wearables2::AfterDressing(ZDDraggableObject& thing, ZDSocket& socket) {
    if (const auto transformer = thing.Owner().Get<ZDEDraggableTransformer>()) transformer->Apply(&socket);
}

void AutoTest_Wearables2::StateCharacters(CharState state) {
    if (!currentPet) return;
    if (state == CharState::Sitting) currentPet->ChangeToSit();
    else if (state == CharState::Standing) currentPet->ChangeToStanding();
}

Routine AutoTest_Wearables2::YSlideShow() {
    while (playing) co_await Seconds(SecondsBetweenSlides());
}

void AutoTest_Wearables2::Describe(TypeBuilder<AutoTest_Wearables2>& type) {
    type.Name("Game", "AutoTest_Wearables2");
    type.Base<AutoTestWardrobe>();
    type.NeverSaved();
    type.Field("pets", &AutoTest_Wearables2::pets);
    type.Field("mannequins", &AutoTest_Wearables2::mannequins);
    type.Field("currentPet", &AutoTest_Wearables2::currentPet);
    type.Field("currentMannequin", &AutoTest_Wearables2::currentMannequin);
    type.Field("isPet", &AutoTest_Wearables2::isPet);
}
template struct Registered<AutoTest_Wearables2>;
