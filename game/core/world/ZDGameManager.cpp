#include "game/core/world/ZDGameManager.h"
#include <algorithm>
#include "engine/animation/Tweens.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/App.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/render/Curtain.h"
#include "engine/render/Renderer.h"
#include "engine/render/order/SortingLayers.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Scene.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/identifiers/RComponent.h"
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/sharing/SaveFolderNameBehaviour.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/shelf/BottomMenu.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/core/utilities/TovrinUtils.h"
#include "game/core/values/ScriptableValue.h"
#include "game/core/world/ApplicationEvents.h"
#include "game/core/world/RoomStateUpdateBehaviour.h"
#include "game/core/world/ZDGeneralGameManager.h"

namespace {
// The cover lies over everything, also over what fingers hold.
void ShowLoadCover(SceneObject* cover) {
    if (!cover) return;
    cover->SetActive(true);
    if (Ref<Renderer> renderer = cover->Get<Renderer>()) {
        renderer->sortingLayer = SortingLayers::Number("S_DRAGGABLE");
        renderer->sortingOrder = 32767;
        Curtain::picture = renderer;
    }
}
}

void ZDGameManager::Wake() {
    SceneSingleton::Wake();
    if (auto folderName = Owner().Get<SaveFolderNameBehaviour>()) folderName->Apply();
    else SaveFolderNameBehaviour::SaveFolderName.clear();
    auto application = ApplicationEvents::Instance();
    application->Pause.Add(100, this, &ZDGameManager::OnApplicationPause);
    application->Unpause.Add(100, this, &ZDGameManager::OnApplicationUnpause);
    if (loadObject) loadObject->SetActive(false);

    if (TovrinUtils::IsLowEndDevice() || Device::Current().freeMB <= 99) {
        Log::Info("Low disk space, disabling sharing!", this);
        enableSharing = false;
    }

    std::erase_if(managers, [this](const Ref<IManager>& manager) {
        if (!manager) Log::Error("Please reselect the manager in inspector to update references!", this);
        return !manager;
    });
    std::stable_sort(managers.begin(), managers.end(),
                     [](const auto& a, const auto& b) { return a->Order() < b->Order(); });
    Tell(&IManager::HandleAwake);
    if (enableSharing) ZDSharing::Instance().SetupSharing();
}

void ZDGameManager::Start() { StartRoutine(YStart()); }

Routine ZDGameManager::YStart() {
    IdentifierDictionary identifiers = ZDIdentifier::GetIdentifierDictionary();
    RSceneObject::AssignAllSceneObjects(identifiers);
    RComponent::AssignAllComponents(identifiers);
    Tell(&IManager::HandleStart);

    while (!CanLoad.AllTrue()) co_await NextFrame();
    GameStarted = true;
    IsPaused = true;
    Resume();  // whatever window lies over the game: without this first load, a later one would undo the play
    if (enableSharing) co_return;
    co_await NextFrame();                                  // all things have started by then
    Log::Try([] { ZDSharing::Instance().Load(); }, this);  // of nothing, but some of them begin after a load
}

void ZDGameManager::Update() {
    Tell(&IManager::HandleUpdate);
    eventsDispatcher.Update();
}

void ZDGameManager::LateUpdate() { Tell(&IManager::HandleLateUpdate); }
void ZDGameManager::OnDisabled() { Tell(&IManager::HandleDisable); }

// One that fails costs neither the others their turn nor the game its start.
void ZDGameManager::Tell(void (IManager::*step)()) {
    for (size_t i = 0; i < managers.size(); ++i) Log::Try([&] { ((*managers[i]).*step)(); }, this);
}

void ZDGameManager::OnDestroyed() {
    SceneSingleton::OnDestroyed();
    auto application = ApplicationEvents::Instance();
    application->Pause.Remove(this, &ZDGameManager::OnApplicationPause);
    application->Unpause.Remove(this, &ZDGameManager::OnApplicationUnpause);
}

// Whatever fails on the way is logged: the child's things are saved all the same.
void ZDGameManager::ApplicationPause() {
    const bool isOnlyCovered = !listenToFocusUnfocus && !App::IsClosing();  // by an ad, say: the game will go on
    if (isOnlyCovered || loadingData || !GameStarted || IsPaused) return;
    Log::Try([&] { unfocused.SafeInvoke(this); }, this);
    if (enableSharing) ShowLoadCover(loadObject);

    auto cameraManager = ZDCameraManager::Instance();
    auto rooms = ZDGeneralGameManager::Instance();
    if (cameraManager && rooms && !rooms->rooms.empty())
        Log::Try(
            [&] {
                cameraManager->GoToRoom(rooms->rooms.front(), 0.5f, 0);
                gameCamera->Render();
            },
            this);
    Log::Try([] { ZDSharing::Instance().Save(); }, this);
    IsPaused = true;
}

bool ZDGameManager::IsUnderWay() {
    auto shelf = BottomMenu::Instance();
    return (shelf && shelf->IsVisible()) || isUnderWay.Invoke();
}

void ZDGameManager::SaveUnlessUnderWay() {
    const bool isPlaying = GameStarted && !IsPaused && !loadingData;
    if (!isPlaying || !enableSharing || isUnderWay.Invoke()) return;
    Log::Try([] { ZDSharing::Instance().Save(); }, this);
    Log::Try([] { ZDSharing::Instance().Load(); }, this);  // each save sends the visitors away
}

void ZDGameManager::ApplicationUnpause() {
    if (listenToFocusUnfocus && GameStarted && IsPaused) Resume();
}

void ZDGameManager::Resume() {
    if (loadingData) return;
    Log::Try([&] { focused.SafeInvoke(this); }, this);
    IsPaused = false;
    loadingData = StartRoutine(YLoad());
}

Routine ZDGameManager::YLoad() {
    if (enableSharing) {
        ShowLoadCover(loadObject);
        co_await EndOfFrame();
        gameCamera->Render();
        co_await NextFrame();
        gameCamera->Render();
        co_await NextFrame();
        Log::Try([] { ZDSharing::Instance().Load(); }, this);
        if (loadObject) loadObject->SetActive(false);
    }
    if (auto cameraManager = ZDCameraManager::Instance()) cameraManager->SendRoomChangedEvent();
    loadingData = {};
}

void ZDGameManager::OnApplicationPause(bool&) { ApplicationPause(); }
void ZDGameManager::OnApplicationUnpause(bool&) { ApplicationUnpause(); }

void ZDGameManager::ResetGame() {
    onBeforeReset.Raise(this);
    Tweens::StopAll();
    if (auto sounds = ZDSoundManager::Instance()) sounds->PlayGiftSound("Reset");
    if (enableSharing) ZDSharing::Instance().DeleteAllSavesOfGames();
    if (auto memory = RoomStateUpdateBehaviour::Instance()) memory->Forget();
    Scenes::Load(Scenes::Active().Name());
}

void ZDGameManager::Reset() {
    if (auto manager = Instance()) manager->ResetGame();
}

void ZDGameManager::Describe(TypeBuilder<ZDGameManager>& type) {
    type.Name("Game", "Zandrel.Core.ZDGameManager");
    type.Base<ZDBehaviour>();
    type.GoesFirst();
    type.NeverSaved();
    type.Field("loadObject", &ZDGameManager::loadObject);
    type.Field("managers", &ZDGameManager::managers);
    type.Field("gameCamera", &ZDGameManager::gameCamera);
    type.Field("enableSharing", &ZDGameManager::enableSharing);
    type.Field("IsPaused", &ZDGameManager::IsPaused);
    type.Event("focused", &ZDGameManager::focused);
    type.Event("unfocused", &ZDGameManager::unfocused);
    type.Event("onBeforeReset", &ZDGameManager::onBeforeReset);
    type.Field("listenToFocusUnfocus", &ZDGameManager::listenToFocusUnfocus);
    type.Field("GameStarted", &ZDGameManager::GameStarted);
    type.Method("ResetGame", &ZDGameManager::ResetGame);
}
template struct Registered<ZDGameManager>;
