#pragma once
#include <deque>
#include "engine/scene/RoutineHandle.h"
#include "game/promotion/banners/BaseBanner.h"
#include "game/promotion/events/ClickedGameDelegate.h"

class VerticalBannerElement;
class VerticalBannerWebViewElement;

/// A panel that unrolls at the side and shows all its games at once, under an element that leads to the page of all
/// games.
class VerticalBanner : public BaseBanner {
public:
    Ref<VerticalBannerElement> _elementBlueprint;
    Ref<UIRectangle> _parent;  // the panel; elements hang on its upper edge
    Ref<VerticalBannerWebViewElement> _webViewElementBlueprint;
    std::string _webViewTextureKey = "web_icon";
    float BottomSpace = 30, Spacing = 20, TopSpace = 30;

    Event<VerticalBanner*> ClickedOnWebViewElement;
    ClickedGameDelegate ClickedGame;  // before the gate

protected:
    void Start() override;
    void OnDestroyed() override;
    bool ShouldShow(const GamesGroup& group) override;
    Task<> PrepareAsync(GamesGroup::Pointer group, CancelToken token) override;
    bool ShouldShowGame(const GameInfoReference& reference, const GameInfo& info) override;
    void UseShownGames() override;
    void Activate() override;
    void Deactivate() override;

private:
    Ref<Texture> _webViewTexture;
    std::deque<Ref<VerticalBannerElement>> _unusedElements;
    std::vector<Ref<VerticalBannerElement>> _usedElements;
    Ref<VerticalBannerWebViewElement> _webViewElementInstance;
    RoutineHandle _animateRoutine;

    Task<> LoadTop(GamesGroup::Pointer group, CancelToken token);
    Task<> LoadLostTop();
    Ref<VerticalBannerElement> TakeElement();
    void PutAway(Ref<VerticalBannerElement> element);
    void DropGame(VerticalBannerElement* element);
    void Unroll();
    Routine AnimateSizeDelta(float height);
    void Clicked(VerticalBannerElement* element, const Customizer& elementCustomizer);
    void OnImpression(VerticalBannerElement* element, const Customizer& elementCustomizer);
    void ClickedWebView(VerticalBannerWebViewElement*) { ClickedOnWebViewElement.Raise(this); }

    static void Describe(TypeBuilder<VerticalBanner>& type);
    friend TypeAccess;
};
