#include "game/promotion/gates/BehindParentalGate.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Scenes.h"
#include "game/promotion/blueprints/BlueprintProvider.h"
#include "game/promotion/gates/ParentalViewLoader.h"
#include "game/promotion/gates/ParentalViewSystem.h"

Task<> BehindParentalGate::AskAsync() {
    const std::shared_ptr<ParentalViewSystem> gates = Scenes::First<ParentalViewLoader>()->System();
    const bool hasPassed = co_await gates->Show(gate);
    if (hasPassed && IsAlive()) OnPassed.Raise();
}

void BehindParentalGate::Describe(TypeBuilder<BehindParentalGate>& type) {
    type.Name("Game", "BehindParentalGate");
    type.Base<Component>();
    type.NeverSaved();
    type.Event("OnPassed", &BehindParentalGate::OnPassed);
    type.Field("gate", &BehindParentalGate::gate);
    type.Method("Ask", &BehindParentalGate::Ask);
}
template struct Registered<BehindParentalGate>;
