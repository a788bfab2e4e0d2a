#include "game/promotion/carousel/CarouselScreenSystem.h"
#include "engine/core/Log.h"

void CarouselScreenSystem::SetConfigForScreen(GamesGroup::Pointer group, GameInfo::Pointer targetGame,
                                              std::vector<ResolvedGameInfo> targetList) {
    _carouselTargetGroup = std::move(group);
    _carouselTargetGame = std::move(targetGame);
    _carouselTargetList = std::move(targetList);
}

void CarouselScreenSystem::InstanceCreated(CarouselScreen& screen) {
    if (!_carouselTargetGroup || _carouselTargetList.empty())
        Log::Error("Please call SetConfigForScreen before showing CarouselScreen");
    screen.Setup(_carouselTargetGroup, _carouselTargetList, _carouselTargetGame);
}
