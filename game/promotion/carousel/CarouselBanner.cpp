#include "game/promotion/carousel/CarouselBanner.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/promotion/data/GameInfoExtensions.h"

bool CarouselBanner::ShouldShowGame(const GameInfoReference& reference, const GameInfo& info) {
    if (GameInfoExtensions::TryGetAbTexture(info, _abCarouselBannerTextureProperty))
        return CornerBanner::ShouldShowGame(reference, info);
    Log::Warning("Game " + info.PublicName + " have no " + _abCarouselBannerTextureProperty + " ");
    return false;
}

// With the large pictures in the cache, the screen can show its first page in its first frame.
Task<> CarouselBanner::PrepareAsync(GamesGroup::Pointer group, CancelToken token) {
    Task<> icons = CornerBanner::PrepareAsync(group, token);
    Task<> pages = Prefetch(
        [this](const GameInfo& game) {
            return GameInfoExtensions::TryGetAbTexture(game, _abCarouselBannerTextureProperty).value().key;
        },
        token);
    co_await pages;
    co_await icons;
}

Task<> CarouselBanner::HandleClicked(ResolvedGameInfo game) { co_return SendClickedEvent(game); }

void CarouselBanner::Describe(TypeBuilder<CarouselBanner>& type) {
    type.Name("Game", "CrossPromo.CarouselBanner");
    type.Base<CornerBanner>();
    type.NeverSaved();
    type.Field("_abCarouselBannerTextureProperty", &CarouselBanner::_abCarouselBannerTextureProperty);
}
template struct Registered<CarouselBanner>;
