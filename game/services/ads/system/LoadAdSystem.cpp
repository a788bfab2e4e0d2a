#include "game/services/ads/system/LoadAdSystem.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/tasks/Cancelled.h"

LoadAdSystem& LoadAdSystem::Initialize(std::shared_ptr<IAd> ad) {
    SceneObject& holder = SceneObject::Create("LoadAdSystem");
    Scenes::Preserve(holder);
    auto& loader = holder.Add<LoadAdSystem>();
    loader._ad = std::move(ad);
    _loadAdSystems.emplace_back(&loader);
    return loader;
}

void LoadAdSystem::Start() {
    _ad->EnabledStateChanged.Add(this, &LoadAdSystem::EnabledStateChanged);
    _ad->LoadStateChanged.Add(this, &LoadAdSystem::LoadStateChanged);
    UpdateState();
    _retry =
        RetryDelay - (InitMinRandom < InitMaxRandom ? Chance().Between(InitMinRandom, InitMaxRandom) : InitMinRandom);
}

void LoadAdSystem::UpdateState() {
    AdLoadState state = _ad->LoadState();
    bool needsAd = _ad->Enabled() && state != AdLoadState::Loading && state != AdLoadState::Loaded;
    if (!needsAd) _retry = DueAtOnce;  // as soon as it needs one
    SetEnabled(needsAd);
}

void LoadAdSystem::Update() {
    if (_loadTask && !_loadTask->IsDone()) return;
    if (_ad->LoadState() == AdLoadState::Loaded) SetEnabled(false);
    else if (_retry < RetryDelay) _retry += Clock::FrameTime;
    else if (Device::Current().network != "none") _loadTask = LoadAdAsync();
    else _retry = 0;
}

Task<> LoadAdSystem::LoadAdAsync() {
    _cancellationTokenSource = CancelSource();
    try {
        Task<AdLoadState> request = _ad->RequestAsync(_cancellationTokenSource.Token());
        AdLoadState result = co_await request;
        if (result != AdLoadState::Loaded) _retry = 0;
    } catch (const Cancelled&) {
    } catch (...) {
        Log::Error("Exception during RequestAsync for ad " + _ad->ClassName());
        Log::Exception(std::current_exception());
        _retry = -RetryDelay;
    }
}

void LoadAdSystem::Describe(TypeBuilder<LoadAdSystem>& type) {
    type.Name("Game", "Ads.Core.Custom.LoadAdSystem");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("RetryDelay", &LoadAdSystem::RetryDelay);
    type.Field("InitMinRandom", &LoadAdSystem::InitMinRandom);
    type.Field("InitMaxRandom", &LoadAdSystem::InitMaxRandom);
}
template struct Registered<LoadAdSystem>;
