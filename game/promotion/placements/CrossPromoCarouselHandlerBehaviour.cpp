#include "game/promotion/placements/CrossPromoCarouselHandlerBehaviour.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "engine/ui/UIRectangle.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/handles/SceneObjectEnableRefCounter.h"
#include "game/core/handles/ScriptableHandle.h"
#include "game/promotion/blueprints/BlueprintProvider.h"
#include "game/promotion/carousel/CarouselBannerSystem.h"
#include "game/promotion/carousel/CarouselScreenSystem.h"
#include "game/promotion/events/CrossPromoCoreBehaviour.h"
#include "game/promotion/events/ScriptableCrossPromoEvents.h"
#include "game/promotion/gates/ParentalViewLoader.h"
#include "game/runtime/backkey/BackButtonInvokeEvent.h"

void CrossPromoCarouselHandlerBehaviour::Start() {
    const PromotionServices services = PromotionServices::Find();
    if (!services.CrossPromoCore || !services.Events || !services.FileClientCore || !services.ParentalViewSystem) {
        auto text = [](const Object* found) { return found ? found->Text() : ""; };
        return Log::Error("CrossPromoCore: " + text(services.CrossPromoCore) +
                              " - CrossPromoEvents: " + text(services.Events) +
                              " - ParentalViewSystem: " + text(Scenes::First<ParentalViewLoader>(Where::Loaded)),
                          this);
    }
    auto screens = std::make_unique<CarouselScreenSystem>(services, _screenProvider);
    auto banners = std::make_unique<CarouselBannerSystem>(services, *screens, _bannerProvider);
    screens->Loaded.Add(this, &CrossPromoCarouselHandlerBehaviour::ScreenLoaded);
    banners->Loaded.Add(this, &CrossPromoCarouselHandlerBehaviour::BannerLoaded);
    _carouselScreen = std::move(screens);
    bannerSystem = std::move(banners);
    FollowCounters();
}

void CrossPromoCarouselHandlerBehaviour::OnDestroyed() {
    BannerHandlerBehaviour::OnDestroyed();
    _carouselScreen.reset();
}

void CrossPromoCarouselHandlerBehaviour::BannerLoaded(CarouselBanner* banner) {
    banner->Place().SetParent(&_bannerParent->Place(), Keep::Local);
    banner->Place().SetScale({1, 1, 1});
}

void CrossPromoCarouselHandlerBehaviour::ScreenLoaded(CarouselScreen* screen) {
    screen->Owner().Add<BackButtonInvokeEvent>().OnBack.Add(screen, &CarouselScreen::Close);
    if (auto cameras = ZDCameraManager::Instance()) cameras->onRoomChanged.Add(screen, &CarouselScreen::RoomChanged);
    for (const Ref<ScriptableHandle>& handle : _screenHandlesToAdd)
        screen->Owner().Add<SceneObjectEnableRefCounter>().SetRefCounter(handle);
}

void CrossPromoCarouselHandlerBehaviour::Describe(TypeBuilder<CrossPromoCarouselHandlerBehaviour>& type) {
    type.Name("Game", "CrossPromoCarouselHandlerBehaviour");
    type.Base<BannerHandlerBehaviour>();
    type.NeverSaved();
    type.Field("_screenProvider", &CrossPromoCarouselHandlerBehaviour::_screenProvider);
    type.Field("_bannerProvider", &CrossPromoCarouselHandlerBehaviour::_bannerProvider);
    type.Field("_screenHandlesToAdd", &CrossPromoCarouselHandlerBehaviour::_screenHandlesToAdd);
    type.Field("_bannerParent", &CrossPromoCarouselHandlerBehaviour::_bannerParent);
}
template struct Registered<CrossPromoCarouselHandlerBehaviour>;
