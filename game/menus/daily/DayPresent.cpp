#include "game/menus/daily/DayPresent.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/values/ScriptableValue.h"

void DayPresent::Start() {
    collected->ValueChanged.Add(this, &DayPresent::Refresh);
    Refresh(collected.Get());
}

void DayPresent::Refresh(IObservableValue<int32_t>* value) { Owner().SetActive(value->Value() <= day); }

void DayPresent::Describe(TypeBuilder<DayPresent>& type) {
    type.Name("Game", "DayPresent");
    type.Base<Component>();
    type.Field("day", &DayPresent::day);
    type.Field("collected", &DayPresent::collected);
}
template struct Registered<DayPresent>;
