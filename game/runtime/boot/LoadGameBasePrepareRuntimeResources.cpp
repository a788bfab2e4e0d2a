#include "game/runtime/boot/LoadGameBasePrepareRuntimeResources.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/frame/FrameLoop.h"
#include "game/core/resources/RuntimeResourceBase.h"
#include "game/runtime/boot/BootRunner.h"
#include "game/runtime/scenes/SceneMetaBehaviour.h"

Task<> LoadGameBasePrepareRuntimeResources::RunAsync(Ref<BootRunner> runner) {
    if (RuntimeResourceBase::ResourceLoader) co_return;
    Ref<IResourceLoaderProvider> provider;
    if (!SceneMetaBehaviourExtensions::TryGetAttachedSceneObject(runner->Owner(), provider)) {
        Log::Error("There is no IResourceLoaderProvider", this);
        co_return;
    }
    Task<> take = TakeLoaderFrom(provider);
    co_await take;
}

void LoadGameBasePrepareRuntimeResources::RunWithoutBoot() {
    auto provider = Assets::Load<IResourceLoaderProvider>("RuntimeResources");
    if (!provider) return Log::Error("There is no IResourceLoaderProvider");
    TakeLoaderFrom(provider);
    FrameLoop::FinishWork();
}

Task<> LoadGameBasePrepareRuntimeResources::TakeLoaderFrom(Ref<IResourceLoaderProvider> provider) {
    std::string name = dynamic_cast<Object&>(*provider).Text();
    Log::Info(name + " getting IResourceLoader.");
    Task<std::shared_ptr<IResourceLoader>> request = provider->GetResourceLoaderAsync();
    std::shared_ptr<IResourceLoader> loader = co_await request;
    if (loader) RuntimeResourceBase::ResourceLoader = std::move(loader);
    else Log::Error(name + " returned null IResourceLoader.");
}

void LoadGameBasePrepareRuntimeResources::Describe(TypeBuilder<LoadGameBasePrepareRuntimeResources>& type) {
    type.Name("Game", "Zandrel.Core.LoadGameBasePrepareRuntimeResources");
    type.Base<BootStepBase>();
    type.Field("_order", &LoadGameBasePrepareRuntimeResources::_order);
}
template struct Registered<LoadGameBasePrepareRuntimeResources>;
