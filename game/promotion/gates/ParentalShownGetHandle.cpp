#include "game/promotion/gates/ParentalShownGetHandle.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/handles/SceneObjectEnableRefCounter.h"
#include "game/core/handles/ScriptableHandle.h"
#include "game/promotion/gates/ParentalViewLoader.h"
#include "game/promotion/gates/ParentalViewSystem.h"

void ParentalShownGetHandle::Start() {
    _parentalViewLoader->System()->Instantiated.Add(this, &ParentalShownGetHandle::AddShare);
}

void ParentalShownGetHandle::AddShare(Ref<IParentalGate> gate) {
    dynamic_cast<Component&>(*gate).Owner().Add<SceneObjectEnableRefCounter>().SetRefCounter(_scriptableRefCounter);
}

void ParentalShownGetHandle::Describe(TypeBuilder<ParentalShownGetHandle>& type) {
    type.Name("Game", "ParentalShownGetHandle");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_parentalViewLoader", &ParentalShownGetHandle::_parentalViewLoader);
    type.Field("_scriptableRefCounter", &ParentalShownGetHandle::_scriptableRefCounter);
}
template struct Registered<ParentalShownGetHandle>;
