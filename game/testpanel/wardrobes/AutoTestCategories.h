#pragma once
#include <string>
#include <vector>
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class AutoTest_Equipment2;
class AutoTest_Wearables2;
class AutoTestWardrobe;

/// A page of buttons, each of which opens a wardrobe page on one category of wearables.
class AutoTestCategories : public Component {
public:
    Ref<SceneObject> btnTemplate;
    Ref<Transform> btnParent;

    void ButtonList();
    std::string GetTitle(int index) const;
    void ButtonPressed(int index);
    void Open();  // in place of the wardrobe page

protected:
    explicit AutoTestCategories(std::vector<std::string> categories) : cats(std::move(categories)) {}

    virtual AutoTestWardrobe& Wardrobe() const = 0;
    void Start() override { ButtonList(); }
    void OnEnabled() override;

private:
    const std::vector<std::string> cats;

    static void Describe(TypeBuilder<AutoTestCategories>& type);
    friend TypeAccess;
};

/// The categories of what dolls wear.
class AutoTest_Equipment : public AutoTestCategories {
public:
    Ref<AutoTest_Equipment2> equipment;

    AutoTest_Equipment()
        : AutoTestCategories({"OUTFITS", "OUTFITS2", "SHOES", "GLOVES", "WIGS", "HATS", "MASKS", "GLASSES", "NECKS"}) {}

private:
    AutoTestWardrobe& Wardrobe() const override;

    static void Describe(TypeBuilder<AutoTest_Equipment>& type);
    friend TypeAccess;
};

/// The categories of what pets wear.
class AutoTest_Wearables : public AutoTestCategories {
public:
    Ref<AutoTest_Wearables2> wearables;

    AutoTest_Wearables() : AutoTestCategories({"OUTFITS", "FEET", "HATS", "COLLARS", "GLASSES", "HUMAN"}) {}

private:
    AutoTestWardrobe& Wardrobe() const override;

    static void Describe(TypeBuilder<AutoTest_Wearables>& type);
    friend TypeAccess;
};
