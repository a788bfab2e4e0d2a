#include "game/promotion/gates/ParentalViewDestroyOnBack.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/promotion/gates/ParentalGateBase.h"
#include "game/promotion/gates/ParentalViewLoader.h"
#include "game/promotion/gates/ParentalViewSystem.h"
#include "game/runtime/backkey/BackButtonInvokeEvent.h"

void ParentalViewDestroyOnBack::Start() {
    parentalViewLoader->System()->Instantiated.Add(this, &ParentalViewDestroyOnBack::AddBackKey);
}

// The gate itself listens, because it outlives this component's scene.
void ParentalViewDestroyOnBack::AddBackKey(Ref<IParentalGate> gate) {
    Ref<ParentalGateBase> shown = dynamic_cast<ParentalGateBase*>(gate.Get());
    auto& back = shown->View().Add<BackButtonInvokeEvent>();
    back.SetEnabled(false);  // the priority is read when it is enabled
    back.Priority = 101;
    back.SetEnabled(true);
    back.OnBack.Add(shown.Get(), &ParentalGateBase::Remove);
}

void ParentalViewDestroyOnBack::Describe(TypeBuilder<ParentalViewDestroyOnBack>& type) {
    type.Name("Game", "ParentalViewDestroyOnBack");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("parentalViewLoader", &ParentalViewDestroyOnBack::parentalViewLoader);
}
template struct Registered<ParentalViewDestroyOnBack>;
