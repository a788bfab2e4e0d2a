#include "game/wizard/dragons/ZDCWizardMakeDragonFallAsleep.h"
#include <algorithm>
#include <array>
#include <cctype>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/kit/Objects.h"
#include "game/wizard/dragons/ZDCWizardGardenDragon.h"

namespace {
// By their pictures, because an apple from another room looks the same and is called otherwise.
constexpr std::array RedToYellow = {"food-apple",      "food-banana",    "food-carrot", "food-cheese",
                                    "food-cherries",   "food-corn",      "food-peach",  "food-pineapple",
                                    "food-strawberry", "food-tangerine", "food-tomato", "food-watermelon"};

bool LooksRedToYellow(const ZDEFoodItem& food) {
    Ref<Sprite> whole = food.foodSprites.empty() ? nullptr : food.foodSprites.front();
    return whole && std::ranges::find(RedToYellow, whole->name) != RedToYellow.end();
}

bool SaysRedToYellow(const std::string& name) {
    return Kit::NameContains(name, "red") || Kit::NameContains(name, "yellow") || Kit::NameContains(name, "orange");
}
}

void ZDCWizardMakeDragonFallAsleep::Start() {
    FillFromParent(dragon);
    Ref<ZDHovering> hovering = Owner().Get<ZDHovering>();
    if (!hovering) return;
    hovering->OnDraggableEnterRegion.Add(this, &ZDCWizardMakeDragonFallAsleep::Hovering_OnDraggableEnterRegion);
    hovering->OnDraggableLeaveRegion.Add(this, &ZDCWizardMakeDragonFallAsleep::HandleFoodLeft);
    hovering->OnDraggableDropOverRegion.Add(this, &ZDCWizardMakeDragonFallAsleep::HandleFoodLeft);
}

void ZDCWizardMakeDragonFallAsleep::Hovering_OnDraggableEnterRegion(Object*, ZDDraggableObject* draggable, Vec2) {
    if (auto food = draggable->Owner().Get<ZDEFoodItem>())
        food->OnConsumed.AddOnce(this, &ZDCWizardMakeDragonFallAsleep::TempDraggable_OnDestroyEvent);
}

void ZDCWizardMakeDragonFallAsleep::HandleFoodLeft(Object*, ZDDraggableObject* draggable, Vec2) {
    if (auto food = draggable->Owner().Get<ZDEFoodItem>())
        food->OnConsumed.Remove(this, &ZDCWizardMakeDragonFallAsleep::TempDraggable_OnDestroyEvent);
}

void ZDCWizardMakeDragonFallAsleep::TempDraggable_OnDestroyEvent(Object* sender) {
    auto* food = dynamic_cast<ZDEFoodItem*>(sender);
    if (!food) return;
    food->OnConsumed.Remove(this, &ZDCWizardMakeDragonFallAsleep::TempDraggable_OnDestroyEvent);
    std::string name = food->Owner().name;
    for (char& letter : name) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    Log::Info("itt" + name);
    if (!dragon || !(SaysRedToYellow(name) || LooksRedToYellow(*food))) return;
    dragon->ChangeState(false);
    Log::Info("here");
}

void ZDCWizardMakeDragonFallAsleep::Describe(TypeBuilder<ZDCWizardMakeDragonFallAsleep>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardMakeDragonFallAsleep");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDCWizardMakeDragonFallAsleep>;
