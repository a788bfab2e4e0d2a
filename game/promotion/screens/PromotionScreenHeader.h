#pragma once
#include <optional>
#include "engine/scene/tasks/CancelSource.h"
#include "game/promotion/client/IFileClient.h"
#include "game/promotion/data/ResolvedGameInfo.h"
#include "game/promotion/events/Customizer.h"
#include "game/promotion/widgets/WorkingBehaviour.h"

class PromotionScreen;
class TranslatedText;

/// The top block of the promotion screen: one featured game after the other, with picture, icon and words.
/// With nothing to feature it collapses for good, and the screen closes the gap.
class PromotionScreenHeader : public WorkingBehaviour {
public:
    /// One of the slots that fade into each other. It owns its two pictures.
    struct AnimationEntry {
        std::string _isVisibleAnimatorKey = "IsVisible";
        Ref<engine::Animator> Animator;
        Ref<TexturePicture> BannerImage, IconImage;

        void SetIsVisible(bool visible) const;
        static void Describe(TypeBuilder<AnimationEntry>& type);
    };

    Ref<Button> _button;
    float _changeDisplayedGameDelay = 4;
    std::vector<AnimationEntry> _entries;
    std::string _randomizeItemsPropertyKey = "randomize_order", _orderNewGames = "order_new";
    std::string _titlePropertyKey = "game_name", _descriptionPropertyKey = "self_description";
    std::string _isFreePropertyKey = "is_free", _newGamePropertyKey = "new_game";
    Ref<Animator> _gameInfoAnimator;  // its trigger "Execute" hides the words while they change
    Ref<SceneObject> _isFreeSceneObject;
    Ref<Animator> _isFreeSceneObjectAnimator;
    Ref<Label> _titleText;
    Ref<TranslatedText> _translatedDescriptionText;

    GamesGroup::Pointer Group;
    Event<PromotionScreenHeader*, const Customizer&> Impression, Clicked;

    Task<> Initialize(Ref<PromotionScreen> screen, GamesGroup::Pointer gamesGroup, Ref<IFileClient> fileClient);
    void IterateGame();
    void CancelIteration();
    void DisposeOldBannerData(bool destroyCurrent);
    void ProgressEntry(Texture* banner, Texture* icon);
    std::optional<ResolvedGameInfo> GetActiveGame() const;
    Customizer GetCustomizer(const GameInfo& game) const;
    void Click();
    void UpdateGameInfo(GameInfo::Pointer game);
    void UpdateGameInfoText(const GameInfo& game);
    /// Those that have both pictures and are not on the device.
    static std::vector<ResolvedGameInfo> FilterGames(std::vector<ResolvedGameInfo> games);

protected:
    void OnEnabled() override {
        lastTried = _activeGameIndex;
        IterateGame();
    }
    void Start() override;
    void OnDisabled() override;
    void OnDestroyed() override { OnDisabled(); }

private:
    int _activeAnimationEntry = 0;
    std::optional<int> _activeGameIndex;
    Ref<IFileClient> _fileClient;
    std::vector<ResolvedGameInfo> _gameInfos;
    std::optional<int> lastTried;  // in `_gameInfos`
    bool isAwaiting = false;       // the next game; until then the last one stays
    CancelSource _tokenSource;
    Ref<PromotionScreen> _group;
    std::vector<GameInfo::Pointer> _impressions;

    CancelToken BeginLoad();
    void ContinueAfter(float seconds);
    /// Shows the game once its pictures are there. If they are slow, the next game is tried too, and the first to be
    /// ready is shown.
    Task<> LoadPictures(GameInfo::Pointer game, CancelToken token);
    void ShowGame(const GameInfo::Pointer& game, Texture* banner, Texture* icon);
    void DropGame(const GameInfo::Pointer& game);  // one of its pictures is not to be had
    int IndexOf(const GameInfo::Pointer& game) const;
    void ShowBadge(const GameInfo& game);
    void Collapse();
    Routine WaitForInvisibleText(GameInfo::Pointer game);

    static void Describe(TypeBuilder<PromotionScreenHeader>& type);
    friend TypeAccess;
};
