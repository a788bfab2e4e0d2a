#include "game/wizard/yard/ZDCWizardOpenMainScene.h"
#include "engine/content/ContentFile.h"
#include "engine/content/ContentName.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Settings.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Scenes.h"
#include "game/core/handles/ScriptableHandle.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/world/RoomInformations.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDGeneralGameManager.h"
#include "game/kit/Lists.h"
#include "game/runtime/backkey/BackButtonHandler.h"
#include "game/runtime/boot/LoadGame.h"

static const ContentName<ZDCWizardOpenMainScene> JourneyScene("MiddleScene", NameOf::File);

void ZDCWizardOpenMainScene::Start() {
    // Popups and gates come before it for the key, as they come before the walk from room to room elsewhere.
    BackButtonHandler::Handler()->AddHandler(this, 1);
    auto control = Owner().Get<ZDClickableObject>();
    if (!control) return;
    control->OnPointerDown.Add(this, &ZDCWizardOpenMainScene::HandlePressed);
    control->OnPointerUp.Add(this, &ZDCWizardOpenMainScene::HandleReleased);
}

// A quick swipe is a tap for whatever it begins on. It was meant to slide the room, not to leave the place.
void ZDCWizardOpenMainScene::HandleReleased(Object*, Vec2 position) {
    if ((position - pressedAt).Length() < 1) OpenMainScene();
}

void ZDCWizardOpenMainScene::OnDestroyed() { BackButtonHandler::Handler()->RemoveHandler(this); }

void ZDCWizardOpenMainScene::HandleBackButton() {
    // Behind the cover of a load the rooms are only half there, and must not be saved.
    Ref<SceneObject> cover = ZDGameManager::Instance()->loadObject;
    if (!cover || !cover->IsActive()) OpenMainScene();
}

void ZDCWizardOpenMainScene::OpenMainScene() {
    if (isLeaving) return;
    Ref<ZDGameManager> game = ZDGameManager::Instance();
    // A full disk is logged, but must not keep a child here.
    if (game->GameStarted && game->enableSharing) Log::Try([] { ZDSharing::Instance().Save(); }, this);
    isLeaving = true;
    Settings::Set("ROOM_NAME", ZDGeneralGameManager::Instance()->startRoom.RoomName);
    Settings::Set("FROM_SCENE", Owner().InScene()->Name());
    LoadGame::OverrideScene = Kit::At(engine::ContentFile::SceneNames(), 1);
    Scenes::Load(JourneyScene);
}

void ZDCWizardOpenMainScene::Describe(TypeBuilder<ZDCWizardOpenMainScene>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardOpenMainScene");
    type.Base<ZDBehaviour, IHandleBackButton>();
    type.Field("_scriptableHandle", &ZDCWizardOpenMainScene::_scriptableHandle);
    type.Method("OpenMainScene", &ZDCWizardOpenMainScene::OpenMainScene);
}
template struct Registered<ZDCWizardOpenMainScene>;
