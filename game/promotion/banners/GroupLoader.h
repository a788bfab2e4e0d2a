#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/tasks/CancelSource.h"
#include "game/promotion/events/PromotionServices.h"

/// Follows one group of the configuration. At each delivery it loads the group's games, orders them as the group asks,
/// leaves out those not to be promoted on this device, and hands the first few to its subclass.
class GroupLoader : public Component, public PromotionServices {
public:
    std::string _groupKey;
    std::string _newGamePropertyKey = "new_game";
    int _shownGamesNumber = 4;
    std::string _enabledPropertyKey = "enabled";
    std::string _randomizeItemsPropertyKey = "randomize_order";
    std::string _orderNewGames = "order_new";
    std::string _urlSchemeKey = "url_scheme";
    bool _showInstalledApps = false;

    GamesGroup::Pointer Group;  // the one delivered last

    const std::vector<ResolvedGameInfo>& ShownGames() const { return _shownGames; }

protected:
    void Start() override;
    void OnDestroyed() override { _tokenSource.Cancel(); }

    virtual bool ShouldShow(const GamesGroup& group) = 0;
    virtual Task<> PrepareAsync(GamesGroup::Pointer group, CancelToken token);
    virtual bool ShouldShowGame(const GameInfoReference& reference, const GameInfo& info);
    virtual void UseShownGames() = 0;

    CancelToken Token() const { return _tokenSource.Token(); }  // ends with the next delivery
    void InitializeList(const std::vector<ResolvedGameInfo>& games);
    void LeaveOut(const GameInfo& game);  // from the shown games
    /// Brings the files of one picture option of all shown games into the client's cache. Games whose file is slow to
    /// come are left out.
    Task<> Prefetch(std::function<std::string(const GameInfo&)> keyOf, CancelToken token);

private:
    CancelSource _tokenSource;
    std::vector<ResolvedGameInfo> _shownGames;

    void Updated(GamesGroup::Pointer group);
    Task<> KeepTrying(GamesGroup::Pointer group, CancelToken token);
    Task<> LoadGames(GamesGroup::Pointer group, CancelToken token);

    static void Describe(TypeBuilder<GroupLoader>& type);
    friend TypeAccess;
};
