#include "game/menus/travel/VelmiraMap.h"
#include <cmath>
#include "engine/animation/StateMachine.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/TouchReceiver.h"
#include "engine/ui/UIRectangle.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/shelf/BottomMenu.h"
#include "game/core/sound/RoomMuteBehaviour.h"
#include "game/core/utilities/ZDCVelmiraEaseTypes.h"
#include "game/core/values/ScriptableValue.h"
#include "game/core/visibility/ZDUserInterface.h"
#include "game/core/world/ZDGameManager.h"
#include "game/kit/Objects.h"
#include "game/menus/gifts/GiftSystemPanel.h"
#include "game/menus/stores/SiblingApps.h"
#include "game/menus/travel/VelmiraMapGame.h"
#include "game/runtime/backkey/BackButtonHandler.h"
#include "game/saving/records/Save.h"

// Showing and hiding the map. VelmiraMapTrip.cpp has what follows the choice of a destination.

void VelmiraMap::Wake() {
    Fill(canvas);
    Fill(touchReceiver);
    canvas->sortingOrder = 1009;
    for (const auto& [gameName, position] : _balloonPositions)
        if (Kit::NameContains(Scenes::Active().Name(), gameName)) balloon->Place().SetPosition(position);
}

void VelmiraMap::Start() {
    if (backButton) backButton->OnClick.Add(this, &VelmiraMap::ExitButton);
    if (yesBuy) yesBuy->OnClick.Add(this, &VelmiraMap::Buy);
    if (noBuy) noBuy->OnClick.Add(this, &VelmiraMap::RefuseToBuy);
    StartRoutine(YInitialize());
}

Routine VelmiraMap::YInitialize() {
    while (!ZDGameManager::Instance()->GameStarted) co_await NextFrame();
    ZDGameManager::Instance()->focused.Add(this, &VelmiraMap::Focused);
    if (auto cameras = ZDCameraManager::Instance()) cameras->onRoomChanged.Add(this, &VelmiraMap::RoomChanged);
    Owner().AllBelow(_velmiraMapGameBases);
    for (const Ref<VelmiraMapGame>& entry : _velmiraMapGameBases) {
        entry->Initialize(this);
        entry->OnAnimationStarted.Add(this, &VelmiraMap::ChangeMapGameButtonsStatus);
    }
}

void VelmiraMap::OnDestroyed() {
    if (_isVisible) BackButtonHandler::Handler()->RemoveHandler(this);
}

void VelmiraMap::Show() {
    if (_isVisible) return;
    if (auto cameras = ZDCameraManager::Instance()) cameras->DropAllObjects();
    if (auto shelf = BottomMenu::Instance(); shelf && shelf->IsVisible())
        shelf->HideMenu(true);                                    // its dolls are drawn in front
    if (auto gifts = GiftSystemPanel::Instance()) gifts->Hide();  // a gift taken now would fall behind the map
    HideOtherUI(Owner().Get<ZDUserInterface>());
    canvas->SetEnabled(true);
    OnMapShown.Raise();
    touchReceiver->SetEnabled(true);
    _isVisible = true;
    quiet = RoomMuteBehaviour::GetHandle();
    BackButtonHandler::Handler()->AddHandler(this, 99);  // what lies over the map closes first
    AwaitChoice();
}

// The balloon hovers beside the place where it has climbed, so that it covers none to which it could fly.
void VelmiraMap::AwaitChoice() {
    Kit::Enable(balloon->Get<StateMachine>());

    if (std::trunc(baloonInitialPosition.x) == 0 && std::trunc(baloonInitialPosition.y) == 0) {
        Log::Info("#####INITIAL POSITION");
        baloonInitialPosition = Vec2(balloon->Place().Position());
    } else {
        balloon->Get<UIRectangle>()->SetAnchoredPosition(baloonInitialPosition);
    }
    StartBalloonHowering();
    for (const Ref<VelmiraMapGame>& entry : _velmiraMapGameBases) Kit::Hide(entry->glow);
}

void VelmiraMap::Hide(bool canceled) {
    if (!_isVisible || isLeaving) return;
    if (canceled) CallTripOff();
    StopBalloonHowering();
    ShowOtherUI();
    canvas->SetEnabled(false);
    touchReceiver->SetEnabled(false);
    _isVisible = false;
    quiet.Dispose();
    BackButtonHandler::Handler()->RemoveHandler(this);
    if (canceled) cancelPressed.Raise();
}

void VelmiraMap::ExitButton() {
    if (!_isVisible || isLeaving) return;
    balloon->Place().SetPosition(_initialBallonPosition);
    Hide(true);
}

void VelmiraMap::RoomChanged(RoomInformations*) { Hide(true); }

bool VelmiraMap::IsCoreAppOrCoreAppInstalled() const { return SiblingApps::IsCoreAppOrCoreAppInstalled(*coreApp); }

void VelmiraMap::JsonSave() { Brenvik::Save().SaveToJson(); }

void VelmiraMap::ChangeMapGameButtonsStatus(bool gameButtonStatus) {
    for (const Ref<VelmiraMapGame>& entry : _velmiraMapGameBases) entry->SetAnimationStarted(gameButtonStatus);
}

// ---- hovering

void VelmiraMap::StartBalloonHowering() {
    StopBalloonHowering();
    hovering = StartRoutine(HowerBalloon());
}

void VelmiraMap::StopBalloonHowering() { StopRoutine(std::exchange(hovering, {})); }

Routine VelmiraMap::HowerBalloon() {
    _initialBallonPosition = balloon->Place().Position();
    for (float rise = 50;; rise = -rise) {
        Vec3 start = balloon->Place().Position();
        for (float t = Clock::FrameTime / 3; t < 3; t += Clock::FrameTime / 3) {
            balloon->Place().SetPosition(start + Vec3{0, rise * ZDCVelmiraEaseTypes::EaseInOutSine(t, 0, 1, 3), 0});
            co_await NextFrame();
        }
    }
}

void VelmiraMap::HideOtherUI(const ZDUserInterface* myInterface) {
    ZDUserInterface::HideAll(disabledInterfaces, myInterface);
}
void VelmiraMap::ShowOtherUI() { ZDUserInterface::ShowAgain(disabledInterfaces); }

void VelmiraMap::GameBalloonPosition::Describe(TypeBuilder<GameBalloonPosition>& type) {
    type.Name("Game", "VelmiraMap+GameBalloonPosition");
    type.Field("gameName", &GameBalloonPosition::gameName);
    type.Field("balloonPosition", &GameBalloonPosition::balloonPosition);
}
template struct Registered<VelmiraMap::GameBalloonPosition>;

void VelmiraMap::Describe(TypeBuilder<VelmiraMap>& type) {
    using Self = VelmiraMap;
    type.Name("Game", "VelmiraMap");
    type.Base<ZDBehaviour, IHandleBackButton>();
    type.NeverSaved();
    type.Field("balloon", &Self::balloon);
    type.Field("baloonCharacters", &Self::baloonCharacters);
    type.Field("titleEnabled", &Self::titleEnabled);
    type.Field("yesBuy", &Self::yesBuy);
    type.Field("noBuy", &Self::noBuy);
    type.Field("backButton", &Self::backButton);
    type.Field("flyClip", &Self::flyClip);
    type.Field("transitionObject", &Self::transitionObject);
    type.Field("coreApp", &Self::coreApp);
    type.Field("_balloonPositions", &Self::_balloonPositions);
    type.Event("cancelPressed", &Self::cancelPressed);
    type.Event("OnMapShown", &Self::OnMapShown);
    type.Event("OnDeparture", &Self::OnDeparture);
    type.Method("IsVisible", &Self::IsVisible);
    type.Method("Show", &Self::Show);
    type.Method("Hide", &Self::Hide);
    type.Method("ExitButton", &Self::ExitButton);
    type.Method("JsonSave", &Self::JsonSave);
    type.Method("Buy", &Self::Buy);
}
template struct Registered<VelmiraMap>;
