#include "game/promotion/banners/BannerSystemBase.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "engine/scene/tasks/Cancelled.h"
#include "game/promotion/banners/BaseBanner.h"
#include "game/promotion/blueprints/BlueprintProvider.h"

BannerSystemBase::BannerSystemBase(const PromotionServices& services, Ref<BlueprintProvider> blueprintProvider)
    : PromotionServices(services), _blueprintProvider(blueprintProvider) {
    if (!CrossPromoCore) throw std::invalid_argument("crossPromoCore");
    if (!FileClientCore) throw std::invalid_argument("fileClientCore");
    if (!Events) throw std::invalid_argument("events");
}

void BannerSystemBase::SetShow(bool value) {
    if (std::exchange(_show, value) == value) return;
    if (value) SetLoadBanner(true);
    if (_screen) _screen->SetCanShow(value);
}

void BannerSystemBase::SetLoadBanner(bool value) {
    if (std::exchange(_loadBanner, value) == value) return;
    if (!value) UnloadBanner();
    else if (_blueprintProvider) LoadBannerAsync(_blueprintProvider);
}

void BannerSystemBase::SetProvider(Ref<BlueprintProvider> provider) {
    UnloadBanner();
    _blueprintProvider = provider;
    if ((_show || _loadBanner) && provider) LoadBannerAsync(provider);
}

// At once: this may be the end of the scene, and a banner must not work for another frame without its services.
void BannerSystemBase::UnloadBanner() {
    _loadBannerCancellationTokenSource.Cancel();
    DestroyNow(instance);
    if (_blueprintProvider) _blueprintProvider->Unload();
}

Task<> BannerSystemBase::LoadBannerAsync(Ref<BlueprintProvider> provider) {
    UnloadBanner();
    _loadBannerCancellationTokenSource = CancelSource();
    const CancelToken token = _loadBannerCancellationTokenSource.Token();
    Task<Ref<SceneObject>> load = provider->LoadBlueprintAsync(FileClient(), token);
    try {
        Ref<SceneObject> blueprint = co_await load;
        if (token.IsCancelled()) co_return;  // this system may be gone
        if (!blueprint) {
            Log::Error("Could not load corner banner blueprint!");
            co_return provider->Unload();
        }
        instance = &Copy(*blueprint);
        _screen = FindBanner(*instance);
        if (!_screen) {
            Log::Error("Game object " + instance->name + " does not have a T on it!");
            co_return provider->Unload();
        }
        _screen->UseServices(*this);
        _screen->SetCanShow(_show);
        _screen->Display.Add(this, &BannerSystemBase::PassOnDisplay);
        Announce();
        if (instance && !instance->Place().Parent()) Scenes::Preserve(*instance);
    } catch (const Cancelled&) {
    } catch (...) {
        Log::Exception(std::current_exception());
    }
}
