#include "game/promotion/widgets/WorkingBehaviour.h"
#include "engine/core/TypeBuilder.h"

void WorkingBehaviour::SetIsWorking(bool working) {
    if (std::exchange(isWorking, working) != working) StateChanged.Raise(this, working);
}

void WorkingBehaviour::Describe(TypeBuilder<WorkingBehaviour>& type) {
    type.Name("Game", "CrossPromo.WorkingBehaviour");
    type.Base<Component>();
    type.NeverSaved();
    type.Event("StateChanged", &WorkingBehaviour::StateChanged);
}
template struct Registered<WorkingBehaviour>;
