#include "game/services/ads/installers/MediationUtilBehaviour.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/frame/StartUp.h"
#include "game/services/ads/networks/AdSdks.h"

static const bool isPauseForwarded = StartUp::AfterFirstScene(0, MediationUtilBehaviour::OnRuntimeLoad);

void MediationUtilBehaviour::OnRuntimeLoad() {
    if (_instance) return;
    SceneObject& holder = SceneObject::Create("MediationApplicationFocus");
    Scenes::Preserve(holder);
    _instance = &holder.Add<MediationUtilBehaviour>();
}

void MediationUtilBehaviour::OnPause(bool paused) { AdSdks::Current().mediation->SetPaused(paused); }

void MediationUtilBehaviour::Describe(TypeBuilder<MediationUtilBehaviour>& type) {
    type.Name("Game", "MediationUtilBehaviour");
    type.Base<Component>();
    type.NeverSaved();
}
template struct Registered<MediationUtilBehaviour>;
