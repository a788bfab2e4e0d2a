#pragma once
#include <memory>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class IBannerAd;

/// The measures of a banner's place in a layout, for an app that lays its own out. It does nothing itself.
class BannerUIElement : public Component {
public:
    std::shared_ptr<IBannerAd> _bannerAd;
    float _defaultCanvasHeight = 480, _defaultValue = 42.2f;
    int _iosBonus = 6;
    Ref<LayoutElement> _layoutElement;
    Ref<LayoutGroup> _layoutGroup;

private:
    static void Describe(TypeBuilder<BannerUIElement>& type);
    friend TypeAccess;
};
