#pragma once
#include "game/promotion/carousel/CarouselScreen.h"
#include "game/promotion/screens/PromotionScreenSystem.h"

/// Shows the carousel's screen with the games that it was given before.
class CarouselScreenSystem : public PromotionScreenSystem<CarouselScreen> {
public:
    using PromotionScreenSystem::PromotionScreenSystem;

    void SetConfigForScreen(GamesGroup::Pointer group, GameInfo::Pointer targetGame,
                            std::vector<ResolvedGameInfo> targetList);

private:
    GameInfo::Pointer _carouselTargetGame;
    GamesGroup::Pointer _carouselTargetGroup;
    std::vector<ResolvedGameInfo> _carouselTargetList;

    void InstanceCreated(CarouselScreen& screen) override;
};
