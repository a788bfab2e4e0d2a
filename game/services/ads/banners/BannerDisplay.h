#pragma once
#include <memory>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class IBannerAd;
class RefCounter;
class ScriptableHandle;

/// Shows the best loaded banner while somebody holds a share of the show counter and nobody one of the hide counter.
/// It keeps the banner that it has, also when a better one loads.
class BannerDisplay : public Component {
public:
    /// Optional: what makes room for a banner. It is switched on with the first one, so that a game without
    /// banners keeps the whole screen.
    Ref<SceneObject> layout;

    static int HeightInPixels();  // what the layout keeps free, whatever the banner's own height
    bool ShouldShow() const;
    void Check();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Ref<ScriptableHandle> _showCounter, _hideCounter;
    std::shared_ptr<IBannerAd> _banner;

    void RefCountChanged(RefCounter*, uint32_t) { Check(); }
    void Release();

    static void Describe(TypeBuilder<BannerDisplay>& type);
    friend TypeAccess;
};
