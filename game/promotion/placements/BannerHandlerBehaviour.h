#pragma once
#include <memory>
#include "engine/scene/Component.h"
#include "game/promotion/banners/BannerSystemBase.h"

class RefCounter;
class ScriptableHandle;

/// Owns the system of one banner, which shows while its show counter has a holder and its hide counter has none.
class BannerHandlerBehaviour : public Component {
public:
    Ref<ScriptableHandle> _hideHandle, _showHandle;

    BannerSystemBase* System() const { return bannerSystem.get(); }  // null until it is built

protected:
    std::unique_ptr<BannerSystemBase> bannerSystem;

    void OnDestroyed() override { bannerSystem.reset(); }
    void FollowCounters();

private:
    void CountChanged(RefCounter* counter, uint32_t count);

    static void Describe(TypeBuilder<BannerHandlerBehaviour>& type);
    friend TypeAccess;
};
