#include "game/promotion/widgets/SceneObjectEnabledWork.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Objects.h"
#include "game/promotion/widgets/WorkingBehaviour.h"

void SceneObjectEnabledWork::ActiveState::SetState() const { Kit::Show(Target, State); }

void SceneObjectEnabledWork::Start() {
    _workingBehaviour->StateChanged.Add(this, &SceneObjectEnabledWork::WorkStateChanged);
    WorkStateChanged(_workingBehaviour, _workingBehaviour->IsWorking());
}

void SceneObjectEnabledWork::WorkStateChanged(WorkingBehaviour*, bool state) {
    for (const ActiveState& each : state ? _working : _notWorking) each.SetState();
}

void SceneObjectEnabledWork::ActiveState::Describe(TypeBuilder<ActiveState>& type) {
    type.Name("Game", "CrossPromo.SceneObjectEnabledWork+ActiveState");
    type.Field("Target", &ActiveState::Target);
    type.Field("State", &ActiveState::State);
}
template struct Registered<SceneObjectEnabledWork::ActiveState>;

void SceneObjectEnabledWork::Describe(TypeBuilder<SceneObjectEnabledWork>& type) {
    type.Name("Game", "CrossPromo.SceneObjectEnabledWork");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_workingBehaviour", &SceneObjectEnabledWork::_workingBehaviour);
    type.Field("_working", &SceneObjectEnabledWork::_working);
    type.Field("_notWorking", &SceneObjectEnabledWork::_notWorking);
}
template struct Registered<SceneObjectEnabledWork>;
