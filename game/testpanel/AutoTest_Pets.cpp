#include "game/testpanel/AutoTest_Pets.h"
#include <algorithm>
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Picture.h"
#include "game/behaviours/photos/ZDEPhotograf.h"
#include "game/characters/pets/PetBodyType.h"
#include "game/characters/pets/ZDEPetController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/testpanel/AutoTestRows.h"
#include "game/testpanel/wardrobes/AutoTestCopies.h"

static float ScaleOfPetPicture(PetBodyType kind) {
    using enum PetBodyType;
    return kind == Dog ? 1.1f : kind == Cat ? 1.2f : kind == Bird ? 1.7f : 1;
}

// The panel outlives the pets: every load, of a save or of a scene, brings new ones.
void AutoTest_Pets::OnEnabled() {
    ZDSharing::Instance().onAfterLoad.Add(this, &AutoTest_Pets::ListPets);
    ListPets();
}

void AutoTest_Pets::OnDisabled() {
    ZDSharing::Instance().onAfterLoad.Remove(this, &AutoTest_Pets::ListPets);
    DropPhotographs();
}

void AutoTest_Pets::ListPets() {
    AutoTestRows::Clear(*parent);
    buttons.clear();
    DropPhotographs();
    pets = ZDUtilities::FindAllComponentsOfType<ZDEPetController>();
    std::erase_if(pets, [](const auto& pet) { return AutoTestCopies::IsCopy(pet->Owner()); });
    std::ranges::stable_sort(pets, {}, [](const auto& pet) { return pet->bodyType; });
    for (const Ref<ZDEPetController>& pet : pets) {
        SceneObject& row = AutoTestRows::Add(*buttonTemplate, *parent, "Pet" + std::to_string(buttons.size()));
        AutoTestRows::SetText(row, pet->Owner().name);
        Picture& picture = AutoTestRows::PictureOf(row);
        picture.sprite = Photograph(pet->Owner());
        picture.Place().SetScale({ScaleOfPetPicture(pet->bodyType), ScaleOfPetPicture(pet->bodyType), 1});
        AutoTestRows::Bind(*row.Get<Button>(), {this, &AutoTest_Pets::ButtonPressed, int(buttons.size())});
        buttons.push_back(row.Get<Button>());
    }
}

void AutoTest_Pets::DropPhotographs() {
    for (const Ref<Object>& each : std::exchange(photographs, {})) Destroy(each);
}

// A hidden pet is brought out for the moment of the photograph, and put back exactly as it was.
Sprite* AutoTest_Pets::Photograph(SceneObject& pet) {
    constexpr int Size = 200;
    Transform& place = pet.Place();
    Transform* const home = place.Parent();
    const int index = place.Index();
    const bool wasActive = pet.IsActive(), isHidden = !pet.IsActiveInHierarchy();
    if (isHidden) {
        place.SetParent(nullptr, Keep::Local);
        pet.SetActive(true);
    }
    Texture* texture = ZDEPhotograf::TakePhotograf(Size, Size, pet, true, 4, 0, 0);
    if (isHidden) {
        pet.SetActive(wasActive);
        place.SetParent(home, Keep::Local);
        place.SetIndex(index);
    }
    Sprite* sprite = Sprite::Create(texture, {0, 0, Size, Size}, {Size / 2, Size});
    photographs.insert(photographs.end(), {sprite, texture});
    return sprite;
}

void AutoTest_Pets::ButtonPressed(int index) {
    if (!pets.at(index)) return;
    ZDDraggableObject& pet = *pets[index]->DraggableObject();
    pet.SetActive(true);
    if (Ref<ZDSocket> holder = pet.HoldingSocket()) holder->Discard(&pet);
    pet.Place().SetParent(nullptr);
    pet.SetWorldPosition(Vec2(Camera::Main()->Place().WorldPosition()));
    pet.BeginDrop();
}

void AutoTest_Pets::Describe(TypeBuilder<AutoTest_Pets>& type) {
    type.Name("Game", "AutoTest_Pets");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("template", &AutoTest_Pets::buttonTemplate);
    type.Field("parent", &AutoTest_Pets::parent);
    type.Field("buttons", &AutoTest_Pets::buttons);
    type.Field("pets", &AutoTest_Pets::pets);
    type.Method("ButtonPressed", &AutoTest_Pets::ButtonPressed);
}
template struct Registered<AutoTest_Pets>;
