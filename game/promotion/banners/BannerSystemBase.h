#pragma once
#include "engine/scene/tasks/CancelSource.h"
#include "game/promotion/events/PromotionServices.h"

class BaseBanner;
class BlueprintProvider;

/// Keeps one banner for the game: loads it when it is first wanted, hands it the services, and switches it on and off.
/// This is the part that does not depend on the kind of banner.
class BannerSystemBase : public Tracked, public PromotionServices {
public:
    Event<bool> Display;  // the banner's own

    /// The gates and the provider may be missing.
    BannerSystemBase(const PromotionServices& services, Ref<BlueprintProvider> blueprintProvider);
    ~BannerSystemBase() override { Dispose(); }

    bool Show() const { return _show; }
    void SetShow(bool value);  // a hidden banner stays loaded
    bool LoadBanner() const { return _loadBanner; }
    void SetLoadBanner(bool value);
    void SetProvider(Ref<BlueprintProvider> provider);
    void Dispose() { UnloadBanner(); }

protected:
    Ref<BaseBanner> _screen;

    virtual Ref<BaseBanner> FindBanner(const SceneObject& instance) const = 0;
    virtual void Announce() = 0;

private:
    Ref<BlueprintProvider> _blueprintProvider;
    bool _loadBanner = false, _show = false;
    CancelSource _loadBannerCancellationTokenSource;
    Ref<SceneObject> instance;  // the whole copy of the blueprint, of which the banner may be a child

    void UnloadBanner();
    Task<> LoadBannerAsync(Ref<BlueprintProvider> provider);
    void PassOnDisplay(bool shown) { Display.Raise(shown); }
};
