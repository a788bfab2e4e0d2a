#include "game/wizard/dragons/ZDCWizardMakeDragonFallAsleep.h"
#include <cctype>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/kit/Objects.h"
#include "game/wizard/dragons/ZDCWizardGardenDragon.h"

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
    auto says = [&](std::string_view colour) { return Kit::NameContains(name, colour); };
    if (!dragon || !(says("red") || says("yellow") || says("orange"))) return;
    dragon->ChangeState(false);
    Log::Info("here");
}

void ZDCWizardMakeDragonFallAsleep::Describe(TypeBuilder<ZDCWizardMakeDragonFallAsleep>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardMakeDragonFallAsleep");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDCWizardMakeDragonFallAsleep>;
