#pragma once
#include <optional>
#include "game/promotion/banners/BaseBanner.h"
#include "game/promotion/events/ClickedGameDelegate.h"

/// A banner that shows one game's picture after the other, and reports each game once in an activation.
class RotatingBanner : public BaseBanner {
public:
    ClickedGameDelegate ClickedGame;

    virtual Customizer GetCusomizer(const GameInfo& game) const = 0;

protected:
    std::optional<int> _activeGameIndex;  // in `ShownGames`: the one shown last

    void OnDestroyed() override;

    virtual std::string PictureKey(const GameInfo& game) const = 0;
    /// Shows the next picture and owns it from then on.
    virtual void ProgressEntry(Texture* texture) = 0;

    void BeginIteration();
    void CancelIteration();
    std::optional<ResolvedGameInfo> ActiveGame() const;

private:
    CancelSource _tokenSource;
    std::optional<int> passedOver;  // the game tried last, if its picture was not to be had: the old one stays
    std::vector<GameInfo::Pointer> _impressions;

    void IterateGame();
    Task<> ShowNext(CancelToken token);

    static void Describe(TypeBuilder<RotatingBanner>& type);
    friend TypeAccess;
};
