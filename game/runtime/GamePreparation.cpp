#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "game/runtime/BootRunner.h"
#include "game/runtime/LoadGameBasePrepareRuntimeResources.h"
#include "game/runtime/LoadGamePrepareFileInterface.h"
#include "game/runtime/LoadGameProgressDisplayBehavior.h"
#include "game/runtime/LoadSceneBootStep.h"
#include "game/runtime/RuntimeResourceBase.h"
#include "game/runtime/SceneMetaBehaviour.h"
#include "game/runtime/TovrinUtils.h"
#include "game/saving/CoreAppUtils.h"
#include "game/serialization/AppFileInterface.h"

std::string LoadGamePrepareFileInterface::GetSharingPathInternal() { return TovrinUtils::GetAndroidDirectory(); }

Task<> LoadGamePrepareFileInterface::RunAsync(Ref<BootRunner>) {
    while (!AppFileInterface::FileInterface() && !CoreAppUtils::applicationLoaded) co_await NextFrame();
}
void LoadGamePrepareFileInterface::Describe(TypeBuilder<LoadGamePrepareFileInterface>& type) {
    type.Name("Game", "Zandrel.Core.LoadGamePrepareFileInterface");
    type.Base<BootStepBase>();
    type.Field("_order", &LoadGamePrepareFileInterface::_order);
    type.Field("_iosAppGroup", &LoadGamePrepareFileInterface::_iosAppGroup);
}
template struct Registered<LoadGamePrepareFileInterface>;

Task<> LoadGameBasePrepareRuntimeResources::RunAsync(Ref<BootRunner> runner) {
    if (RuntimeResourceBase::ResourceLoader) co_return;
    Ref<IResourceLoaderProvider> provider;
    if (!SceneMetaBehaviourExtensions::TryGetAttachedSceneObject(runner->Owner(), provider)) {
        Log::Error("There is no IResourceLoaderProvider", this);
        co_return;
    }
    std::string name = dynamic_cast<Object&>(*provider).Text();
    Log::Info(name + " getting IResourceLoader.", this);
    Task<std::shared_ptr<IResourceLoader>> request = provider->GetResourceLoaderAsync();
    std::shared_ptr<IResourceLoader> loader = co_await request;
    if (loader) RuntimeResourceBase::ResourceLoader = std::move(loader);
    else Log::Info(name + " returned null IResourceLoader.", this);        // after its own error
}
void LoadGameBasePrepareRuntimeResources::Describe(TypeBuilder<LoadGameBasePrepareRuntimeResources>& type) {
    type.Name("Game", "Zandrel.Core.LoadGameBasePrepareRuntimeResources");
    type.Base<BootStepBase>();
    type.Field("_order", &LoadGameBasePrepareRuntimeResources::_order);
}
template struct Registered<LoadGameBasePrepareRuntimeResources>;

void Describe(TypeBuilder<IResourceLoaderProvider>& type) { type.Name("Game", "Zandrel.Core.IResourceLoaderProvider"); }
template struct Registered<IResourceLoaderProvider>;

void LoadGameProgressDisplayBehavior::Describe(TypeBuilder<LoadGameProgressDisplayBehavior>& type) {
    using Self = LoadGameProgressDisplayBehavior;
    type.Name("Game", "Zandrel.Core.LoadGameProgressDisplayBehavior");
    type.Base<ZDBehaviour>();
    type.Field("_loadGame", &Self::_loadGame);
    type.Field("_progressText", &Self::_progressText);
    type.Field("_loadingImage", &Self::_loadingImage);
    type.Field("_rotationSpeed", &Self::_rotationSpeed);
    type.Field("_rotationEuler", &Self::_rotationEuler);
    type.Field("_progress", &Self::_progress);
}
template struct Registered<LoadGameProgressDisplayBehavior>;
