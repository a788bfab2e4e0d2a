#include "game/promotion/screens/PromotionScreenHeader.h"
#include <algorithm>
#include "engine/animation/Animator.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Texture.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/tasks/Cancelled.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/TexturePicture.h"
#include "game/kit/Lists.h"
#include "game/promotion/client/FileClientExtensions.h"
#include "game/promotion/data/DynamicPropertiesExtensions.h"
#include "game/promotion/data/GameInfoExtensions.h"
#include "game/promotion/data/GameInfoReferenceExtensions.h"
#include "game/promotion/screens/PromotionScreen.h"
#include "game/promotion/texts/TranslatedText.h"
#include "game/promotion/widgets/UIExtensions.h"

void PromotionScreenHeader::AnimationEntry::SetIsVisible(bool visible) const {
    Animator->SetBool(_isVisibleAnimatorKey, visible);
}

void PromotionScreenHeader::Start() { _button->OnClick.Add(this, &PromotionScreenHeader::Click); }

void PromotionScreenHeader::OnDisabled() {
    CancelIteration();
    DisposeOldBannerData(true);
}

void PromotionScreenHeader::CancelIteration() {
    _tokenSource.Cancel();
    CancelCalls(&PromotionScreenHeader::IterateGame);
}

CancelToken PromotionScreenHeader::BeginLoad() {
    CancelIteration();
    _tokenSource = CancelSource();
    return _tokenSource.Token();
}

Task<> PromotionScreenHeader::Initialize(Ref<PromotionScreen> screen, GamesGroup::Pointer gamesGroup,
                                         Ref<IFileClient> fileClient) {
    if (_entries.empty()) throw std::invalid_argument("_entries");
    _group = screen;
    SetIsWorking(true);
    const CancelToken token = BeginLoad();
    DisposeOldBannerData(true);
    _impressions.clear();
    Group = gamesGroup;
    _fileClient = fileClient;
    try {
        auto load = GameInfoReferenceExtensions::LoadInfosAsync(gamesGroup->Items, fileClient, token, true);
        std::vector<ResolvedGameInfo> games = co_await load;
        if (token.IsCancelled()) co_return;
        _gameInfos = FilterGames(std::move(games));
    } catch (const InternetNotReachableException&) {
        co_return;
    }
    DynamicPropertiesExtensions::CheckRandomize(*Group, _gameInfos, _randomizeItemsPropertyKey);
    DynamicPropertiesExtensions::CheckOrder(*Group, _gameInfos, _orderNewGames, [&](const ResolvedGameInfo& game) {
        return game.IsOn(_newGamePropertyKey);
    });
    if (_gameInfos.empty()) Collapse();
    else if (IsEnabled()) IterateGame();
}

std::vector<ResolvedGameInfo> PromotionScreenHeader::FilterGames(std::vector<ResolvedGameInfo> games) {
    using namespace GameInfoExtensions;
    std::erase_if(games, [](const ResolvedGameInfo& game) {
        return !TryGetIcon(*game.Info) || !TryGetGameBanner(*game.Info) || IsAppInstalled(*game.Info);
    });
    return games;
}

void PromotionScreenHeader::Collapse() {
    Place().SetScale({0, 0, 0});
    Owner().SetActive(false);
    SetIsWorking(false);
    if (_group) _group->UpdateLayout();
}

void PromotionScreenHeader::IterateGame() {
    constexpr float Patience = 3;
    if (_gameInfos.empty()) return;
    if (_tokenSource.Token().IsCancelled()) _tokenSource = CancelSource();
    const int next = lastTried && Kit::Has(_gameInfos, *lastTried + 1) ? *lastTried + 1 : 0;
    lastTried = next;
    if (!_activeGameIndex) _activeGameIndex = next;
    isAwaiting = true;
    ContinueAfter(Patience);
    LoadPictures(_gameInfos[next].Info, _tokenSource.Token());
}

void PromotionScreenHeader::ContinueAfter(float seconds) {
    CancelCalls(&PromotionScreenHeader::IterateGame);
    CallLater(&PromotionScreenHeader::IterateGame, seconds);
}

static Task<> DestroyOnceLoaded(Task<Ref<Texture>> load) {
    try {
        Ref<Texture> picture = co_await load;
        DestroyNow(picture);
    } catch (const std::exception&) {
    }
}

Task<> PromotionScreenHeader::LoadPictures(GameInfo::Pointer game, CancelToken token) {
    using FileClientExtensions::CreateTextureFromKeyAsync;
    const Task<Ref<Texture>> loads[] = {
        CreateTextureFromKeyAsync(_fileClient, GameInfoExtensions::TryGetIcon(*game).value().key, true, token),
        CreateTextureFromKeyAsync(_fileClient, GameInfoExtensions::TryGetGameBanner(*game).value().key, true, token)};
    while (!token.IsCancelled() && !(loads[0].IsDone() && loads[1].IsDone())) co_await NextFrame();
    // Another game may have been quicker, and this one may have been asked for twice and dropped.
    if (token.IsCancelled() || !isAwaiting || !Kit::Has(_gameInfos, IndexOf(game))) {
        for (const Task<Ref<Texture>>& load : loads) DestroyOnceLoaded(load);
        co_return;
    }

    std::vector<Ref<Texture>> pictures;
    std::exception_ptr error;
    for (const Task<Ref<Texture>>& load : loads) {
        try {
            pictures.push_back(load.Result());
        } catch (...) {
            if (!error) error = std::current_exception();
        }
    }
    if (!error && pictures[0] && pictures[1]) co_return ShowGame(game, pictures[1], pictures[0]);
    for (const Ref<Texture>& picture : pictures) DestroyNow(picture);
    if (!error) co_return DropGame(game);
    try {
        std::rethrow_exception(error);
    } catch (const InternetNotReachableException&) {
        Collapse();
    } catch (const Cancelled&) {
    } catch (...) {
        Log::Exception(std::current_exception());
        SetIsWorking(false);
    }
}

int PromotionScreenHeader::IndexOf(const GameInfo::Pointer& game) const {
    return static_cast<int>(std::ranges::find(_gameInfos, game, &ResolvedGameInfo::Info) - _gameInfos.begin());
}

void PromotionScreenHeader::ShowGame(const GameInfo::Pointer& game, Texture* banner, Texture* icon) {
    isAwaiting = false;
    DisposeOldBannerData(false);
    ProgressEntry(banner, icon);
    lastTried = _activeGameIndex = IndexOf(game);
    ShowBadge(*game);  // not before: a slow picture would leave the last game under this one's name
    UpdateGameInfo(game);
    if (!Kit::Contains(_impressions, game)) {
        _impressions.push_back(game);
        Impression.Raise(this, GetCustomizer(*game));
    }
    ContinueAfter(_changeDisplayedGameDelay);
    SetIsWorking(false);
}

void PromotionScreenHeader::DropGame(const GameInfo::Pointer& game) {
    const int index = IndexOf(game);
    _gameInfos.erase(_gameInfos.begin() + index);
    if (_gameInfos.empty()) return Collapse();
    if (index < *_activeGameIndex) --*_activeGameIndex;
    const bool wasAwaited = index == *lastTried;
    if (index <= *lastTried) --*lastTried;
    if (wasAwaited) IterateGame();
}

void PromotionScreenHeader::ProgressEntry(Texture* banner, Texture* icon) {
    const AnimationEntry& old = _entries.at(_activeAnimationEntry);
    _activeAnimationEntry = Kit::Wrapped(_activeAnimationEntry + 1, Kit::Count(_entries));
    const AnimationEntry& entry = _entries[_activeAnimationEntry];
    UIExtensions::ReplaceTexture(entry.BannerImage, banner);
    UIExtensions::ReplaceTexture(entry.IconImage, icon);
    old.SetIsVisible(false);
    entry.SetIsVisible(true);
}

void PromotionScreenHeader::DisposeOldBannerData(bool destroyCurrent) {
    for (int i = 0; i < Kit::Count(_entries); ++i) {
        if (!destroyCurrent && i == _activeAnimationEntry) continue;
        UIExtensions::ReleaseTexture(_entries[i].BannerImage);
        UIExtensions::ReleaseTexture(_entries[i].IconImage);
    }
}

void PromotionScreenHeader::ShowBadge(const GameInfo& game) {
    if (!_isFreeSceneObject) return;
    auto* isFree = DynamicPropertiesExtensions::TryGetProperty<BooleanDynamicProperty>(game, _isFreePropertyKey);
    _isFreeSceneObject->SetActive(isFree);
    if (isFree) _isFreeSceneObjectAnimator->SetBool("IsVisible", isFree->Value);
}

void PromotionScreenHeader::UpdateGameInfo(GameInfo::Pointer game) {
    if (_gameInfoAnimator) StartRoutine(WaitForInvisibleText(std::move(game)));
}

Routine PromotionScreenHeader::WaitForInvisibleText(GameInfo::Pointer game) {
    _gameInfoAnimator->SetTrigger("Execute");
    co_await Seconds(0.27f);
    if (_titleText) UpdateGameInfoText(*game);
}

void PromotionScreenHeader::UpdateGameInfoText(const GameInfo& game) {
    _titleText->text = DynamicPropertiesExtensions::TextOr(game, _titlePropertyKey, "MISSING_TITLE_KEY");
    auto* description =
        DynamicPropertiesExtensions::TryGetProperty<StringDynamicProperty>(game, _descriptionPropertyKey);
    if (description && _translatedDescriptionText) _translatedDescriptionText->UpdateKey(description->Value);
}

std::optional<ResolvedGameInfo> PromotionScreenHeader::GetActiveGame() const {
    if (!_activeGameIndex || !Kit::Has(_gameInfos, *_activeGameIndex)) return std::nullopt;
    return _gameInfos[*_activeGameIndex];
}

Customizer PromotionScreenHeader::GetCustomizer(const GameInfo& game) const {
    Customizer customizer("header");
    GameInfoExtensions::AddChoice(customizer, game, GameInfoExtensions::GameIconKey, false);
    GameInfoExtensions::AddChoice(customizer, game, GameInfoExtensions::GameBannerKey);
    return customizer;
}

void PromotionScreenHeader::Click() {
    if (auto game = GetActiveGame()) Clicked.Raise(this, GetCustomizer(*game->Info));
}

void PromotionScreenHeader::AnimationEntry::Describe(TypeBuilder<AnimationEntry>& type) {
    type.Name("Game", "CrossPromo.PromotionScreenHeader+AnimationEntry");
    type.Field("_isVisibleAnimatorKey", &AnimationEntry::_isVisibleAnimatorKey);
    type.Field("Animator", &AnimationEntry::Animator);
    type.Field("BannerImage", &AnimationEntry::BannerImage);
    type.Field("IconImage", &AnimationEntry::IconImage);
}
template struct Registered<PromotionScreenHeader::AnimationEntry>;

void PromotionScreenHeader::Describe(TypeBuilder<PromotionScreenHeader>& type) {
    type.Name("Game", "CrossPromo.PromotionScreenHeader");
    type.Base<WorkingBehaviour>();
    type.NeverSaved();
    type.Field("_button", &PromotionScreenHeader::_button);
    type.Field("_changeDisplayedGameDelay", &PromotionScreenHeader::_changeDisplayedGameDelay);
    type.Field("_entries", &PromotionScreenHeader::_entries);
    type.Field("_randomizeItemsPropertyKey", &PromotionScreenHeader::_randomizeItemsPropertyKey);
    type.Field("_orderNewGames", &PromotionScreenHeader::_orderNewGames);
    type.Field("_titlePropertyKey", &PromotionScreenHeader::_titlePropertyKey);
    type.Field("_descriptionPropertyKey", &PromotionScreenHeader::_descriptionPropertyKey);
    type.Field("_isFreePropertyKey", &PromotionScreenHeader::_isFreePropertyKey);
    type.Field("_newGamePropertyKey", &PromotionScreenHeader::_newGamePropertyKey);
    type.Field("_gameInfoAnimator", &PromotionScreenHeader::_gameInfoAnimator);
    type.Field("_isFreeSceneObject", &PromotionScreenHeader::_isFreeSceneObject);
    type.Field("_isFreeSceneObjectAnimator", &PromotionScreenHeader::_isFreeSceneObjectAnimator);
    type.Field("_titleText", &PromotionScreenHeader::_titleText);
    type.Field("_translatedDescriptionText", &PromotionScreenHeader::_translatedDescriptionText);
    type.Method("IterateGame", &PromotionScreenHeader::IterateGame);
}
template struct Registered<PromotionScreenHeader>;
