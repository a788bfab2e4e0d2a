#include "game/promotion/placements/CrossPromoEnabler.h"
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Scenes.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/content/GameName.h"
#include "game/core/handles/ScriptableHandle.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDGeneralGameManager.h"
#include "game/kit/Lists.h"
#include "game/runtime/scenes/SupervisorSceneLoader.h"

static const ContentName<CrossPromoEnabler> RoomWithoutPromotion("Aquarium", GameName::Room);

void CrossPromoEnabler::Start() { StartRoutine(YListen()); }

Routine CrossPromoEnabler::YListen() {
    while (!ZDGameManager::Instance() || !ZDGameManager::Instance()->GameStarted) co_await NextFrame();
    ZDGameManager& game = *ZDGameManager::Instance();
    if (auto sceneLoader = Scenes::First<SupervisorSceneLoader>(Where::Loaded))
        sceneLoader->OnSceneLoaded.Add(this, &CrossPromoEnabler::SceneLoader_OnSceneLoaded);
    if (game.enableSharing) ZDSharing::Instance().onAfterLoad.Add(this, &CrossPromoEnabler::OnInstanceOnAfterLoad);
    else HandleRoomChange(nullptr);
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &CrossPromoEnabler::HandleRoomChange);
    game.onBeforeReset.Add(this, &CrossPromoEnabler::DisableCrossPromo);
    game.unfocused.Add(this, &CrossPromoEnabler::DisableCrossPromo);
    game.focused.Add(this, &CrossPromoEnabler::EnableCrossPromoWrapper);
}

bool CrossPromoEnabler::ShouldBeIgnored(const std::string& sceneName) const {
    return Kit::Contains(ignoredScenes, sceneName);
}

void CrossPromoEnabler::ToggleState(ScriptableHandle* asset, bool state, RefCounter::Handle& share) {
    if (!state) share.Dispose();
    else if (asset && !share) share = asset->GetHandle();
}

void CrossPromoEnabler::HoldShares(Shown shown) {
    ToggleState(showCarouselHandle, shown == Shown::Carousel, _carouselShowHandle);
    ToggleState(showCornerBannerHandle, shown == Shown::TitleBanners, _cornerBannerShowHandle);
    ToggleState(showVerticalBannerHandle, shown == Shown::TitleBanners, _verticalBannerShowHandle);
}

void CrossPromoEnabler::HandleRoomChange(RoomInformations*) {
    const RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom();
    const bool isAllowed = room && !ShouldBeIgnored(Scenes::Active().Name()) &&
                           room != ZDGeneralGameManager::Instance()->ReturnReferencedRoom(RoomWithoutPromotion);
    const bool isTitle = room && room->IsTitle();
    HoldShares(!isAllowed ? Shown::Nothing : isTitle ? Shown::TitleBanners : Shown::Carousel);
}

void CrossPromoEnabler::SceneLoader_OnSceneLoaded(const std::string&) {
    if (ignoredScenes.empty()) return;
    const bool isCovered =
        std::ranges::any_of(Scenes::Loaded(), [&](const Scene* scene) { return ShouldBeIgnored(scene->Name()); });
    ToggleState(showCarouselHandle, !isCovered, _carouselShowHandle);
}

// A pause goes on to the title room, which must not bring the banners back.
void CrossPromoEnabler::DisableCrossPromo(Object*) {
    StopRoutine(std::exchange(crossPromoRoutine, {}));
    ZDCameraManager::Instance()->onRoomChanged.Remove(this, &CrossPromoEnabler::HandleRoomChange);
    HoldShares(Shown::Nothing);
}

void CrossPromoEnabler::EnableCrossPromoWrapper(Object*) { crossPromoRoutine = StartRoutine(EnableCrossPromo()); }

Routine CrossPromoEnabler::EnableCrossPromo() {
    while (!ZDGameManager::Instance()->GameStarted) co_await NextFrame();
    ZDCameraManager::Instance()->onRoomChanged.AddOnce(this, &CrossPromoEnabler::HandleRoomChange);
}

void CrossPromoEnabler::Describe(TypeBuilder<CrossPromoEnabler>& type) {
    type.Name("Game", "CrossPromoEnabler");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("ignoredScenes", &CrossPromoEnabler::ignoredScenes);
    type.Field("showCarouselHandle", &CrossPromoEnabler::showCarouselHandle);
    type.Field("showVerticalBannerHandle", &CrossPromoEnabler::showVerticalBannerHandle);
    type.Field("showCornerBannerHandle", &CrossPromoEnabler::showCornerBannerHandle);
}
template struct Registered<CrossPromoEnabler>;
