#include "game/testpanel/wardrobes/AutoTestCategories.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/testpanel/AutoTestRows.h"
#include "game/testpanel/wardrobes/AutoTestWardrobe.h"
#include "game/testpanel/wardrobes/AutoTest_Equipment2.h"
#include "game/testpanel/wardrobes/AutoTest_Wearables2.h"

void AutoTestCategories::OnEnabled() { Wardrobe().Owner().SetActive(false); }

void AutoTestCategories::Open() { Owner().SetActive(true); }

void AutoTestCategories::ButtonList() {
    AutoTestRows::Clear(*btnParent);
    for (int i = 0; i < std::ssize(cats); ++i) {
        SceneObject& button = AutoTestRows::Add(*btnTemplate, *btnParent, cats[i]);
        AutoTestRows::SetText(button, GetTitle(i));
        AutoTestRows::Bind(*button.Get<Button>(), {this, &AutoTestCategories::ButtonPressed, i});
    }
}

std::string AutoTestCategories::GetTitle(int index) const {
    return cats.at(index) == "OUTFITS2" ? "BABY OUTFITS" : cats[index];
}

void AutoTestCategories::ButtonPressed(int index) {
    Wardrobe().Owner().SetActive(true);
    Owner().SetActive(false);
    Wardrobe().title->text = GetTitle(index);
    Wardrobe().LoadItems(cats[index]);
}

AutoTestWardrobe& AutoTest_Equipment::Wardrobe() const { return *equipment; }
AutoTestWardrobe& AutoTest_Wearables::Wardrobe() const { return *wearables; }

void AutoTestCategories::Describe(TypeBuilder<AutoTestCategories>& type) {
    type.Name("Game", "AutoTestCategories");
    type.Base<Component>();
    type.Field("btnTemplate", &AutoTestCategories::btnTemplate);
    type.Field("btnParent", &AutoTestCategories::btnParent);
    type.Method("ButtonPressed", &AutoTestCategories::ButtonPressed);
    type.Method("Open", &AutoTestCategories::Open);
}
template struct Registered<AutoTestCategories>;

void AutoTest_Equipment::Describe(TypeBuilder<AutoTest_Equipment>& type) {
    type.Name("Game", "AutoTest_Equipment");
    type.Base<AutoTestCategories>();
    type.NeverSaved();
    type.Field("equipment", &AutoTest_Equipment::equipment);
}
template struct Registered<AutoTest_Equipment>;

void AutoTest_Wearables::Describe(TypeBuilder<AutoTest_Wearables>& type) {
    type.Name("Game", "AutoTest_Wearables");
    type.Base<AutoTestCategories>();
    type.NeverSaved();
    type.Field("wearables", &AutoTest_Wearables::wearables);
}
template struct Registered<AutoTest_Wearables>;
