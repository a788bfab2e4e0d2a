#include "game/promotion/banners/VerticalBanner.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Texture.h"
#include "engine/scene/Routine.h"
#include "engine/ui/UIRectangle.h"
#include "game/core/utilities/RectTransformExtension.h"
#include "game/promotion/banners/VerticalBannerElement.h"
#include "game/promotion/banners/VerticalBannerWebViewElement.h"
#include "game/promotion/client/FileClientExtensions.h"
#include "game/promotion/data/DynamicPropertiesExtensions.h"
#include "game/promotion/data/GameInfoExtensions.h"
#include "game/promotion/widgets/UIUtils.h"

namespace {
constexpr const char* VerticalSender = "verticalbanner";

/// Answers how far below the panel's top the element ends.
float HangElement(const Component& element, float depth) {
    UIRectangle& rectangle = *Cast::RT(&element);
    rectangle.SetAnchoredPosition({0, -depth});
    return depth + rectangle.OwnRect().height;
}
}

void VerticalBanner::Start() {
    _parent->Owner().SetActive(false);
    BaseBanner::Start();
}

void VerticalBanner::OnDestroyed() {
    BaseBanner::OnDestroyed();
    DestroyNow(_webViewTexture);
}

bool VerticalBanner::ShouldShow(const GamesGroup& group) {
    if (DynamicPropertiesExtensions::TryGetProperty<TextureAssetDynamicProperty>(group, _webViewTextureKey))
        return true;
    Log::Error("You should define " + _webViewTextureKey + " on your side banner!", this);
    return false;
}

bool VerticalBanner::ShouldShowGame(const GameInfoReference& reference, const GameInfo& info) {
    if (GameInfoExtensions::TryGetIcon(info)) return BaseBanner::ShouldShowGame(reference, info);
    Log::Warning("Game " + info.PublicName + " have no GameIconKey");
    return false;
}

Task<> VerticalBanner::PrepareAsync(GamesGroup::Pointer group, CancelToken token) {
    Task<> top = LoadTop(group, token);
    co_await top;
    Task<> icons =
        Prefetch([](const GameInfo& game) { return GameInfoExtensions::TryGetIcon(game).value().key; }, token);
    co_await icons;
}

/// The first picture that comes is kept.
Task<> VerticalBanner::LoadTop(GamesGroup::Pointer group, CancelToken token) {
    if (_webViewTexture) co_return;
    const std::string key =
        DynamicPropertiesExtensions::TryGetProperty<TextureAssetDynamicProperty>(*group, _webViewTextureKey)->Value;
    if (key.empty()) co_return Log::Warning("Group " + group->GroupKey + " have no " + _webViewTextureKey, this);
    Ref<Texture> picture = co_await FileClientExtensions::CreateTextureFromKeyAsync(FileClient(), key, true, token);
    if (!token.IsCancelled() && !_webViewTexture) std::swap(_webViewTexture, picture);
    DestroyNow(picture);
}

/// At each opening, until there is one.
Task<> VerticalBanner::LoadLostTop() {
    const CancelToken token = Token();
    try {
        Task<> top = LoadTop(Group, token);
        co_await top;
    } catch (const InternetNotReachableException&) {
    }
    if (!token.IsCancelled()) _webViewElementInstance->SetTexture(_webViewTexture);
}

void VerticalBanner::UseShownGames() {
    _loaded = true;
    if (_canShow) Activate();
}

void VerticalBanner::Activate() {
    Deactivate();  // it may be open: with an older list, or since before it was enabled
    SendDisplayEvent(!ShownGames().empty());
    _parent->Owner().SetActive(true);
    if (!_webViewElementInstance) {
        _webViewElementInstance = UIUtils::Instantiate(_webViewElementBlueprint, *_parent);
        _webViewElementInstance->SetTexture(_webViewTexture);
        _webViewElementInstance->Clicked.Add(this, &VerticalBanner::ClickedWebView);
    } else if (!_webViewElementInstance->Texture()) {
        LoadLostTop();
    }
    for (const ResolvedGameInfo& game : ShownGames())
        _usedElements.emplace_back(TakeElement())->Setup(game, FileClient());
    Unroll();
}

void VerticalBanner::Unroll() {
    StopRoutine(std::exchange(_animateRoutine, {}));
    _webViewElementInstance->SetVisible(false);
    float depth = HangElement(*_webViewElementInstance, TopSpace) + Spacing;
    for (const Ref<VerticalBannerElement>& element : _usedElements) {
        if (element != _usedElements.front()) depth += Spacing;
        depth = HangElement(*element, depth);
    }
    _animateRoutine = StartRoutine(AnimateSizeDelta(depth + BottomSpace));
}

void VerticalBanner::DropGame(VerticalBannerElement* element) {
    LeaveOut(*element->ResolvedGameInfo->Info);
    std::erase(_usedElements, Ref(element));
    PutAway(element);
    Unroll();
}

void VerticalBanner::PutAway(Ref<VerticalBannerElement> element) {
    element->UnSetup();
    element->Owner().SetActive(false);
    _unusedElements.push_back(element);
}

Ref<VerticalBannerElement> VerticalBanner::TakeElement() {
    if (_unusedElements.empty()) {
        Ref<VerticalBannerElement> made = UIUtils::Instantiate(_elementBlueprint, *_parent);
        made->Clicked.Add(this, &VerticalBanner::Clicked);
        made->Impression.Add(this, &VerticalBanner::OnImpression);
        made->HasNoIcon.Add(this, &VerticalBanner::DropGame);
        return made;
    }
    Ref<VerticalBannerElement> element = _unusedElements.front();
    _unusedElements.pop_front();
    element->Owner().SetActive(true);
    return element;
}

Routine VerticalBanner::AnimateSizeDelta(float height) {
    const float farthest = height + height / 15;
    float current = 0;
    while (true) {
        current = std::min(current + height * 4 * Clock::FrameTime, farthest);
        _parent->SetSize(Axis::Y, current);
        if (current >= farthest) break;
        co_await NextFrame();
    }
    while (current > height) {
        current = std::max(current - height * 0.5f * Clock::FrameTime, height);
        _parent->SetSize(Axis::Y, current);
        co_await NextFrame();
    }
    _webViewElementInstance->SetVisible(true);
    for (size_t i = 0; i < _usedElements.size(); ++i) {
        _usedElements[i]->SetVisible(true);
        co_await Seconds(0.15f);
    }
}

void VerticalBanner::Deactivate() {
    _parent->Owner().SetActive(false);
    StopRoutine(std::exchange(_animateRoutine, {}));
    for (const Ref<VerticalBannerElement>& element : std::exchange(_usedElements, {})) PutAway(element);
}

void VerticalBanner::Clicked(VerticalBannerElement* element, const Customizer& elementCustomizer) {
    const ResolvedGameInfo game = element->ResolvedGameInfo.value();
    const Customizer customizer(VerticalSender, elementCustomizer);
    ClickedGame.Raise(Group, game, customizer);
    OpenBehindGate(Group, game, customizer);
}

void VerticalBanner::OnImpression(VerticalBannerElement* element, const Customizer& elementCustomizer) {
    DispatchImpressionGameEvent(*element->ResolvedGameInfo->Info, Customizer(VerticalSender, elementCustomizer));
}

void VerticalBanner::Describe(TypeBuilder<VerticalBanner>& type) {
    type.Name("Game", "CrossPromo.VerticalBanner");
    type.Base<BaseBanner>();
    type.NeverSaved();
    type.Field("_elementBlueprint", &VerticalBanner::_elementBlueprint);
    type.Field("_parent", &VerticalBanner::_parent);
    type.Field("_webViewElementBlueprint", &VerticalBanner::_webViewElementBlueprint);
    type.Field("_webViewTextureKey", &VerticalBanner::_webViewTextureKey);
    type.Field("BottomSpace", &VerticalBanner::BottomSpace);
    type.Field("Spacing", &VerticalBanner::Spacing);
    type.Field("TopSpace", &VerticalBanner::TopSpace);
}
template struct Registered<VerticalBanner>;
