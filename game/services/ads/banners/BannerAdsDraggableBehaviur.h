#pragma once
#include "engine/scene/Component.h"
#include "game/core/handles/RefCounter.h"

class ScriptableHandle;
class ZDCameraManager;

/// Hides the banner while a finger holds something up near it, so that the finger cannot slip onto the ad.
class BannerAdsDraggableBehaviur : public Component {
public:
    static constexpr double BannerBand = 6.6;  // the height in the world from which a thing's top counts as near

    Ref<SceneObject> topRow;  // optional; when it is active at the start, this component removes itself

protected:
    void Start() override;
    void Update() override;
    void OnDestroyed() override { _bannerHideRoomHandle.Dispose(); }

private:
    Ref<ZDCameraManager> cameraManager;
    Ref<ScriptableHandle> _hideCounterBanner;
    RefCounter::Handle _bannerHideRoomHandle;

    bool IsSomethingHeldHigh() const;

    static void Describe(TypeBuilder<BannerAdsDraggableBehaviur>& type);
    friend TypeAccess;
};
