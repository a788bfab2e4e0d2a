#include "game/promotion/banners/CornerBanner.h"
#include "engine/animation/Animator.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Texture.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/TexturePicture.h"
#include "engine/ui/UIRectangle.h"
#include "game/kit/Lists.h"
#include "game/kit/Maths.h"
#include "game/promotion/data/GameInfoExtensions.h"
#include "game/promotion/events/ScriptableCrossPromoEvents.h"
#include "game/promotion/texts/TranslationSystem.h"
#include "game/promotion/widgets/UIExtensions.h"

void CornerBanner::AnimationEntry::SetIsVisible(bool visible) const {
    Animator->SetBool(_isVisibleAnimatorKey, visible);
}

void CornerBanner::Start() {
    _animator->Owner().SetActive(false);
    _animator->SetBool(_isVisibleAnimatorKey, false);
    _bufferOneButton->OnClick.Add(this, &CornerBanner::Clicked);
    _bufferTwoButton->OnClick.AddOnce(this, &CornerBanner::Clicked);
    _defaultSize = _rectToScale->SizeDelta();
    if (_entries.empty()) throw std::invalid_argument("_entries");
    RotatingBanner::Start();
}

void CornerBanner::OnDestroyed() {
    RotatingBanner::OnDestroyed();
    DisposeOldBannerData(true);
}

std::string CornerBanner::LanguageProperty() const { return _abTextureProperty + "_" + TranslationSystem::Language(); }

std::optional<std::string> CornerBanner::GetIconTexture(const GameInfo& game) const {
    for (const std::string& option : {LanguageProperty(), _abTextureProperty})
        if (auto icon = GameInfoExtensions::TryGetAbTexture(game, option)) return icon->key;
    return std::nullopt;
}

bool CornerBanner::ShouldShowGame(const GameInfoReference& reference, const GameInfo& info) {
    if (GetIconTexture(info)) return RotatingBanner::ShouldShowGame(reference, info);
    Log::Warning("Game " + info.PublicName + " have no " + _abTextureProperty + " or " + LanguageProperty());
    return false;
}

Task<> CornerBanner::PrepareAsync(GamesGroup::Pointer, CancelToken token) {
    return Prefetch([this](const GameInfo& game) { return PictureKey(game); }, token);
}

void CornerBanner::Activate() {
    if (ShownGames().empty()) return SendDisplayEvent(false);
    _animator->Owner().SetActive(true);
    BeginIteration();
    SendDisplayEvent(true);
}

void CornerBanner::Deactivate() {
    _animator->SetBool(_isVisibleAnimatorKey, false);
    _animator->Owner().SetActive(false);
    CancelIteration();
    DisposeOldBannerData(true);
}

void CornerBanner::ProgressEntry(Texture* texture) {
    DisposeOldBannerData(false);
    const AnimationEntry& old = _entries[_activeAnimationEntry];
    _activeAnimationEntry = Kit::Wrapped(_activeAnimationEntry + 1, Kit::Count(_entries));
    const AnimationEntry& entry = _entries[_activeAnimationEntry];
    UIExtensions::ReplaceTexture(entry.Image, texture);
    old.SetIsVisible(false);
    entry.SetIsVisible(true);
    _animator->SetBool(_isVisibleAnimatorKey, true);
    StopRoutine(resizing);  // two would pull against each other without end
    resizing = StartRoutine(YResize({static_cast<float>(texture->Width()) / _defaultRezolutionWidth,
                                     static_cast<float>(texture->Height()) / _defaultRezolutionHeight}));
}

Routine CornerBanner::YResize(Vec2 scale) {
    const Vec2 size{_defaultSize.x * scale.x, _defaultSize.y * scale.y};
    const Vec2 target = size * std::min({1.f, _maxWidth / size.x, _maxHeight / size.y});
    for (Vec2 way = target - _rectToScale->SizeDelta(); way.x * way.x + way.y * way.y > 0.1f;
         way = target - _rectToScale->SizeDelta()) {
        _rectToScale->SetSizeDelta(Kit::Lerp(_rectToScale->SizeDelta(), target, Clock::FrameTime * 10));
        co_await NextFrame();
    }
}

void CornerBanner::DisposeOldBannerData(bool destroyCurrent) {
    for (int i = 0; i < Kit::Count(_entries); ++i)
        if (destroyCurrent || i != _activeAnimationEntry) UIExtensions::ReleaseTexture(_entries[i].Image);
}

void CornerBanner::Clicked() {
    if (auto game = ActiveGame(); game && _entries[_activeAnimationEntry].Image->texture) HandleClicked(*game);
}

Task<> CornerBanner::HandleClicked(ResolvedGameInfo game) {
    if (Events) {
        Task<bool> opening = OpenBehindGate(Group, game, GetCusomizer(*game.Info));
        const bool hasPassed = co_await opening;
        if (!hasPassed || !IsAlive()) co_return;
    } else {
        Log::Error("No events!", this);
    }
    SendClickedEvent(game);
}

Customizer CornerBanner::GetCusomizer(const GameInfo& game) const {
    return GameInfoExtensions::CustomizerOf(AnalyticsKey(), game, _abTextureProperty);
}

void CornerBanner::AnimationEntry::Describe(TypeBuilder<AnimationEntry>& type) {
    type.Name("Game", "CrossPromo.CornerBanner+AnimationEntry");
    type.Field("_isVisibleAnimatorKey", &AnimationEntry::_isVisibleAnimatorKey);
    type.Field("Animator", &AnimationEntry::Animator);
    type.Field("Image", &AnimationEntry::Image);
}
template struct Registered<CornerBanner::AnimationEntry>;

void CornerBanner::Describe(TypeBuilder<CornerBanner>& type) {
    type.Name("Game", "CrossPromo.CornerBanner");
    type.Base<RotatingBanner>();
    type.NeverSaved();
    type.Field("_animator", &CornerBanner::_animator);
    type.Field("_bufferOneButton", &CornerBanner::_bufferOneButton);
    type.Field("_bufferTwoButton", &CornerBanner::_bufferTwoButton);
    type.Field("_abTextureProperty", &CornerBanner::_abTextureProperty);
    type.Field("_entries", &CornerBanner::_entries);
    type.Field("_defaultRezolutionWidth", &CornerBanner::_defaultRezolutionWidth);
    type.Field("_defaultRezolutionHeight", &CornerBanner::_defaultRezolutionHeight);
    type.Field("_maxWidth", &CornerBanner::_maxWidth);
    type.Field("_maxHeight", &CornerBanner::_maxHeight);
    type.Field("_rectToScale", &CornerBanner::_rectToScale);
}
template struct Registered<CornerBanner>;
