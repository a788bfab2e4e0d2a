#pragma once
#include "game/testpanel/wardrobes/AutoTestWardrobe.h"

class ZDECharacterController;
class ZDECharacterMannequin;

/// The wardrobe page for dolls and their mannequins.
class AutoTest_Equipment2 : public AutoTestWardrobe {
public:
    std::vector<Ref<ZDECharacterController>> characters;
    std::vector<Ref<ZDECharacterMannequin>> mannequins;
    Ref<ZDECharacterController> currentCharacter;
    Ref<ZDECharacterMannequin> currentMannequin;
    bool isCharacter = true;

    void StateCharacters(CharState state) override;

protected:
    void ListItems() override;
    bool ListWearers() override;
    void Adopt(SceneObject& copy) override;
    Target FindTarget() override;
    Routine YSlideShow() override;

private:
    enum class Show { PosturesOfWearers, ItemsOfWearers, Wearers, Items, Postures };  // what a slideshow steps through

    template <class T> void ListClothItems();
    void ListOutfits(bool forBabies);
    void TogglePosture();

    static void Describe(TypeBuilder<AutoTest_Equipment2>& type);
    friend TypeAccess;
};
