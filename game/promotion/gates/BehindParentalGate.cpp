#include "game/promotion/gates/BehindParentalGate.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Scenes.h"
#include "game/promotion/blueprints/BlueprintProvider.h"
#include "game/promotion/gates/ParentalViewLoader.h"
#include "game/promotion/gates/ParentalViewSystem.h"

Task<> BehindParentalGate::AskAsync(std::function<void()> action) {
    const std::shared_ptr<ParentalViewSystem> gates = Scenes::First<ParentalViewLoader>()->System();
    if (gates->IsVisible()) co_return;
    asked = gates;
    const bool hasPassed = co_await gates->Show(gate);
    asked.reset();
    if (!hasPassed || !IsAlive()) co_return;
    OnPassed.Raise();
    if (action) action();
}

void BehindParentalGate::Hide() {
    if (asked) asked->Dispose(true);
}

void BehindParentalGate::Describe(TypeBuilder<BehindParentalGate>& type) {
    type.Name("Game", "BehindParentalGate");
    type.Base<Component, ICanHide, IParentalControl>();
    type.NeverSaved();
    type.Event("OnPassed", &BehindParentalGate::OnPassed);
    type.Field("gate", &BehindParentalGate::gate);
    type.Method("Ask", &BehindParentalGate::Ask);
}
template struct Registered<BehindParentalGate>;
