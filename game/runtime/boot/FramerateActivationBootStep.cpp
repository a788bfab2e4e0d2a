#include "game/runtime/boot/FramerateActivationBootStep.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/handles/ScriptableHandle.h"
#include "game/runtime/boot/BootRunner.h"

Task<> FramerateActivationBootStep::RunAsync(Ref<BootRunner>) {
    if (_increaseFramerate) _increaseFramerateHandle = _increaseFramerate->GetHandle();
    co_return;
}
void FramerateActivationBootStep::OnDestroyed() { _increaseFramerateHandle.Dispose(); }
void FramerateActivationBootStep::Describe(TypeBuilder<FramerateActivationBootStep>& type) {
    type.Name("Game", "Zandrel.Core.FramerateActivationBootStep");
    type.Base<BootStepBase>();
    type.Field("_increaseFramerate", &FramerateActivationBootStep::_increaseFramerate);
    type.Field("_order", &FramerateActivationBootStep::_order);
}
template struct Registered<FramerateActivationBootStep>;
