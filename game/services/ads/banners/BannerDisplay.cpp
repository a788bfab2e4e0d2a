#include "game/services/ads/banners/BannerDisplay.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "game/core/handles/ScriptableHandle.h"
#include "game/kit/Objects.h"
#include "game/services/ads/system/AdSystem.h"
#include "game/services/ads/units/IBannerAd.h"

int BannerDisplay::HeightInPixels() { return static_cast<int>(Device::Current().screen.y * 0.125f); }

void BannerDisplay::OnEnabled() {
    for (const auto& handle : {_showCounter, _hideCounter})
        handle->Counter().CountChanged.Add(this, &BannerDisplay::RefCountChanged);
    AdSystem::Instance().RefreshState.Add(this, &BannerDisplay::Check);
}

void BannerDisplay::OnDisabled() {
    for (const auto& handle : {_showCounter, _hideCounter})
        handle->Counter().CountChanged.Remove(this, &BannerDisplay::RefCountChanged);
    AdSystem::Instance().RefreshState.Remove(this, &BannerDisplay::Check);
    Release();
}

bool BannerDisplay::ShouldShow() const {
    return _showCounter->Counter().RefCount() > 0 && _hideCounter->Counter().RefCount() == 0;
}

void BannerDisplay::Check() {
    if (!ShouldShow()) return Release();
    if (_banner && !_banner->CanBeDisplayed()) Release();  // one that has failed would keep all others away
    if (!_banner) _banner = AdSystem::Instance().TryGetLoaded<IBannerAd>();
    if (_banner && !_banner->IsVisible() && _banner->Show()) Kit::Show(layout);
}

void BannerDisplay::Release() {
    if (const auto banner = std::exchange(_banner, nullptr)) banner->Hide();
}

void BannerDisplay::Describe(TypeBuilder<BannerDisplay>& type) {
    type.Name("Game", "BannerDisplay");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_showCounter", &BannerDisplay::_showCounter);
    type.Field("_hideCounter", &BannerDisplay::_hideCounter);
    type.Field("layout", &BannerDisplay::layout);
    type.Method("ShouldShow", &BannerDisplay::ShouldShow);
    type.Method("Check", &BannerDisplay::Check);
}
template struct Registered<BannerDisplay>;
