#pragma once
#include "game/testpanel/wardrobes/AutoTestWardrobe.h"

class ZDEPetController;
class ZDEPetMannequin;
class ZDEPetWearable;

/// The wardrobe page for pets and their mannequins. Its slideshow takes no steps.
class AutoTest_Wearables2 : public AutoTestWardrobe {
public:
    std::vector<Ref<ZDEPetController>> pets;
    std::vector<Ref<ZDEPetMannequin>> mannequins;
    Ref<ZDEPetController> currentPet;
    Ref<ZDEPetMannequin> currentMannequin;
    bool isPet = true;

    void SpawnPet(int index) { SpawnPerson(index); }
    void StateCharacters(CharState state) override;
    static bool IsValidWearable(const ZDEPetWearable& wearable, const std::string& socketType);

protected:
    void ListItems() override;
    bool ListWearers() override;
    void Adopt(SceneObject& copy) override;
    Target FindTarget() override;
    void AfterDressing(ZDDraggableObject& thing, ZDSocket& socket) override;
    Routine YSlideShow() override;

private:
    static void Describe(TypeBuilder<AutoTest_Wearables2>& type);
    friend TypeAccess;
};
