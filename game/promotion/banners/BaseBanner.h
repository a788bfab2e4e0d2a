#pragma once
#include "game/promotion/banners/GroupLoader.h"

/// A group's games in a small piece of interface. It is active while it has its games, may show and is enabled.
class BaseBanner : public GroupLoader {
public:
    std::string _isVisibleAnimatorKey = "IsVisible";
    float _changeDisplayedGameDelay = 2;
    Event<bool> Display;  // at each activation: whether there were games to show

    bool CanShow() const { return _canShow; }
    void SetCanShow(bool value);

protected:
    bool _loaded = false, _canShow = false;

    void OnEnabled() override;
    void OnDisabled() override;
    bool ShouldShow(const GamesGroup&) override { return true; }
    void UseShownGames() override;

    virtual void Activate() = 0;
    virtual void Deactivate() = 0;

    void DispatchImpressionGameEvent(const GameInfo& game, const Customizer& customizer);
    void SendDisplayEvent(bool shown) { Display.Raise(shown); }

private:
    static void Describe(TypeBuilder<BaseBanner>& type);
    friend TypeAccess;
};
