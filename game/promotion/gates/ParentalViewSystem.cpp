#include "game/promotion/gates/ParentalViewSystem.h"
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/tasks/Cancelled.h"
#include "game/promotion/blueprints/BlueprintProvider.h"
#include "game/promotion/data/DynamicPropertiesExtensions.h"

Task<bool> ParentalViewSystem::Show(Ref<BlueprintProvider> otherGate) {
    if (IsVisible()) co_return false;
    _showTask = ShowAndRelease(otherGate ? otherGate : _blueprintProvider);
    co_return co_await *_showTask;
}

Task<bool> ParentalViewSystem::ShowParentalByGroup(GamesGroup::Pointer group) {
    if (group && !DynamicPropertiesExtensions::IsOn(*group, parentalGateKey, true)) co_return true;
    co_return co_await Show();
}

Task<bool> ParentalViewSystem::ShowAndRelease(Ref<BlueprintProvider> provider) {
    auto self = shared_from_this();
    bool hasPassed = false;
    std::exception_ptr error;
    try {
        hasPassed = co_await ShowInternal(provider, _cancellationTokenSource.emplace().Token());
    } catch (const Cancelled&) {
    } catch (...) {
        error = std::current_exception();
        Log::Info(TextOf(error));
    }
    if (provider) provider->Unload();
    Dispose(false);
    if (error) std::rethrow_exception(error);
    co_return hasPassed;
}

Task<bool> ParentalViewSystem::ShowInternal(Ref<BlueprintProvider> provider, CancelToken cancellationToken) {
    Ref<SceneObject> blueprint = co_await provider->LoadBlueprintAsync(_fileClient, cancellationToken);
    if (!blueprint) {
        Log::Error("Could not load parental gate blueprint!");
        co_return false;
    }
    Log::Info(std::string("Loaded from bundle ") + (provider->LoadedFromBundle() ? "True" : "False"));
    SceneObject& view = Copy(*blueprint);
    Ref<IParentalGate> gate = view.Below<IParentalGate>();
    if (!gate) {
        Log::Error("Game object " + view.Text() + " does not have a IParentalGate on it!");
        Destroy(&view);  // nothing could close it
        co_return false;
    }
    Scenes::Preserve(view);
    Instantiated.Raise(gate);
    co_return co_await gate->ShowAsync(cancellationToken);
}

void ParentalViewSystem::Dispose(bool cancel) {
    if (cancel && _cancellationTokenSource) _cancellationTokenSource->Cancel();
    _cancellationTokenSource.reset();
}
