#include "game/menus/travel/VelmiraMapGame.h"
#include <cmath>
#include <numbers>
#include "engine/animation/StateMachine.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"
#include "game/menus/stores/IVelmiraMapStoreHelper.h"
#include "game/menus/stores/SiblingApps.h"
#include "game/menus/stores/StoreListing.h"
#include "game/menus/travel/VelmiraMap.h"

void VelmiraMapGame::OpenStoreLink() { _iVelmiraMapStoreHelper->OpenStoreLink(); }
bool VelmiraMapGame::IsMapGameInstalled() { return _iVelmiraMapStoreHelper->IsMapGameInstalled(); }
void VelmiraMapGame::OpenMapGame() { _iVelmiraMapStoreHelper->OpenMapGame(); }
bool VelmiraMapGame::IsOfThisApp() { return _iVelmiraMapStoreHelper->ApplicationIdentifier() == Device::Current().app; }
Ref<Label> VelmiraMapGame::NameLabel() const { return comingSoon ? comingSoon->Get<Label>() : nullptr; }

void VelmiraMapGame::Initialize(VelmiraMap* velmiraMap) {
    _iVelmiraMapStoreHelper = StoreListing::Select<IVelmiraMapStoreHelper>(Owner());
    _currentActiveScene = Scenes::Active().Name();
    _currentVelmiraMap = velmiraMap;
    velmiraMap->OnMapShown.AddOnce(this, &VelmiraMapGame::UpdateMap);

    if (titleImage) titleImage->sprite = velmiraMap->titleEnabled;
    Kit::Show(mapPart, (!roomName.empty() && !sceneName.empty()) || IsMapGameInstalled());
    gameButton->interactable = true;
    gameButton->OnClick.AddOnce(this, &VelmiraMapGame::ClickedOnButton);
    if (Ref<Label> label = NameLabel()) {
        label->text = gameName;
        label->color = {1, 1, 1, 1};
    }
}

void VelmiraMapGame::UpdateMap() {
    if (!roomName.empty()) return;
    gameButton->interactable = true;
    if (titleImage) titleImage->sprite = bannerActivatedSprite;
    if (Ref<Label> label = NameLabel()) label->text = gameName;
    if (gameButtonImage) gameButtonImage->sprite = enabledIcon;
    bool isMissing = !IsOfThisApp() && !IsMapGameInstalled();
    Kit::Show(mapPart, !isMissing);
    if (isMissing) _iVelmiraMapStoreHelper->UpdateMap();
}

bool VelmiraMapGame::IsWhereWeAre() {
    if (roomName.empty()) return IsOfThisApp() && _currentActiveScene == sceneName;
    const RoomInformations* room = ZDCameraManager::Instance()->CurrentRoom();
    return room && room->RoomName == roomName;
}

void VelmiraMapGame::ClickedOnButton() {
    if (_animationStarted) return;
    VelmiraMap& map = *_currentVelmiraMap;
    if (IsWhereWeAre()) {
        map.ExitButton();
    } else if (roomName.empty() &&
               SiblingApps::LacksHub(_iVelmiraMapStoreHelper->ApplicationIdentifier(), *map.coreApp)) {
        map.ExitButton();
        SiblingApps::OfferHub();
    } else {
        FlyHere();
    }
}

void VelmiraMapGame::FlyHere() {
    constexpr int Steps = 15;
    VelmiraMap& map = *_currentVelmiraMap;
    Vec3 from = map.balloon->Place().WorldPosition(), to = gameButton->Place().WorldPosition();
    std::vector<Vec3> path;
    for (int i = 0; i < Steps; ++i) {
        float part = static_cast<float>(i) / Steps, swing = 0.5f * std::sin(2 * std::numbers::pi_v<float> * part);
        path.push_back(from + (to - from) * part + Vec3{swing, swing, 0});
    }
    Kit::Enable(map.balloon->Get<StateMachine>(), false);
    Kit::Show(glow);
    map.StopBalloonHowering();
    Tweens::Start(map.balloon, {.to = path,
                                .time = 5,
                                .ease = Ease::Linear,
                                .then = {this, &VelmiraMapGame::BalloonAnimationCompleted, this}});
    Kit::PlaySound(map.flyClip);
    OnAnimationStarted.Raise(true);
}

void VelmiraMapGame::BalloonAnimationCompleted(VelmiraMapGame* velmiraMapGame) {
    _currentVelmiraMap->AnimationComplete(velmiraMapGame);
}

void VelmiraMapGame::Describe(TypeBuilder<VelmiraMapGame>& type) {
    using Self = VelmiraMapGame;
    type.Name("Game", "VelmiraMapGame");
    type.Base<Component>();
    type.Field("glow", &Self::glow);
    type.Field("comingSoon", &Self::comingSoon);
    type.Field("mapPart", &Self::mapPart);
    type.Field("gameButton", &Self::gameButton);
    type.Field("gameButtonImage", &Self::gameButtonImage);
    type.Field("titleImage", &Self::titleImage);
    type.Field("gameName", &Self::gameName);
    type.Field("sceneName", &Self::sceneName);
    type.Field("roomName", &Self::roomName);
    type.Field("bannerActivatedSprite", &Self::bannerActivatedSprite);
    type.Field("enabledIcon", &Self::enabledIcon);
    type.Event("OnAnimationStarted", &Self::OnAnimationStarted);
    type.Method("AnimationStarted", &Self::AnimationStarted);
    type.Method("ClickedOnButton", &Self::ClickedOnButton);
    type.Method("BalloonAnimationCompleted", &Self::BalloonAnimationCompleted);
}
template struct Registered<VelmiraMapGame>;
