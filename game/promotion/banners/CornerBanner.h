#pragma once
#include "engine/core/math/Vec2.h"
#include "engine/scene/RoutineHandle.h"
#include "game/promotion/banners/RotatingBanner.h"

/// An icon that slides into a corner and fades from game to game. A tap leads through the gate to the game.
class CornerBanner : public RotatingBanner {
public:
    /// One of the slots that take turns, so that the old picture can fade while the new one comes.
    struct AnimationEntry {
        std::string _isVisibleAnimatorKey = "IsVisible";
        Ref<engine::Animator> Animator;
        Ref<TexturePicture> Image;

        void SetIsVisible(bool visible) const;
        static void Describe(TypeBuilder<AnimationEntry>& type);
    };

    Ref<Animator> _animator;  // its object is off while the banner is inactive
    Ref<Button> _bufferOneButton, _bufferTwoButton;
    std::string _abTextureProperty = "corner_icon";  // "corner_icon_German" goes first for that language
    std::vector<AnimationEntry> _entries;
    /// A picture of this size leaves `_rectToScale` as it was designed; others stretch it, each in its own shape and
    /// within the limits.
    float _defaultRezolutionWidth = 300, _defaultRezolutionHeight = 300;
    float _maxWidth = 1000, _maxHeight = 1000;
    Ref<UIRectangle> _rectToScale;

    virtual std::string AnalyticsKey() const { return "cornerbanner"; }
    Customizer GetCusomizer(const GameInfo& game) const override;

protected:
    void Start() override;
    void OnDestroyed() override;
    Task<> PrepareAsync(GamesGroup::Pointer group, CancelToken token) override;
    bool ShouldShowGame(const GameInfoReference& reference, const GameInfo& info) override;
    void Activate() override;
    void Deactivate() override;
    std::string PictureKey(const GameInfo& game) const override { return GetIconTexture(game).value_or(""); }
    void ProgressEntry(Texture* texture) override;

    virtual Task<> HandleClicked(ResolvedGameInfo game);
    void SendClickedEvent(const ResolvedGameInfo& game) { ClickedGame.Raise(Group, game, GetCusomizer(*game.Info)); }

private:
    int _activeAnimationEntry = 0;
    Vec2 _defaultSize;
    RoutineHandle resizing;

    std::string LanguageProperty() const;
    std::optional<std::string> GetIconTexture(const GameInfo& game) const;
    void DisposeOldBannerData(bool destroyCurrent);
    Routine YResize(Vec2 scale);
    void Clicked();

    static void Describe(TypeBuilder<CornerBanner>& type);
    friend TypeAccess;
};
