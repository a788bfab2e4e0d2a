#pragma once
#include "game/promotion/banners/CornerBanner.h"

/// A corner banner for games that have a large picture too. A tap stays in the app, so it needs no gate:
/// it only raises `ClickedGame`.
class CarouselBanner : public CornerBanner {
public:
    std::string _abCarouselBannerTextureProperty = "carousel_banner";

    std::string AnalyticsKey() const override { return "carousel"; }

protected:
    Task<> PrepareAsync(GamesGroup::Pointer group, CancelToken token) override;
    bool ShouldShowGame(const GameInfoReference& reference, const GameInfo& info) override;
    Task<> HandleClicked(ResolvedGameInfo game) override;

private:
    static void Describe(TypeBuilder<CarouselBanner>& type);
    friend TypeAccess;
};
