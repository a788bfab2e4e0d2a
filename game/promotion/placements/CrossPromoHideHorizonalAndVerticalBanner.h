#pragma once
#include "engine/scene/Component.h"
#include "game/core/handles/RefCounter.h"

class ScriptableHandle;

/// Keeps the title's banners away for as long as it lives, from the first load of the saved game on.
class CrossPromoHideHorizonalAndVerticalBanner : public Component {
public:
    Ref<ScriptableHandle> verticalBannerHideBehaviour, cornerbannerHideBehaviour;

protected:
    void Start() override;
    void OnDestroyed() override { Hide(false); }

private:
    RefCounter::Handle _vertical, _corner;

    void AfterLoad() { Hide(true); }
    void Hide(bool hidden);

    static void Describe(TypeBuilder<CrossPromoHideHorizonalAndVerticalBanner>& type);
    friend TypeAccess;
};
