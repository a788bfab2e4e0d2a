#include "game/menus/handover/ZDCSpecialRoomBackButton.h"
#include "engine/animation/StateMachine.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/ui/Button.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/runtime/scenes/SupervisorSceneLoader.h"

void ZDCSpecialRoomBackButton::Start() {
    if (auto machine = _backButtonSceneObject->Get<StateMachine>()) machine->SetEnabled(false);
    _backButton = _backButtonSceneObject->Get<Button>();
    if (_backButton) _backButton->OnClick.Add(this, &ZDCSpecialRoomBackButton::GoBackToMainGame);
}

void ZDCSpecialRoomBackButton::GoBackToMainGame() {
    if (leaving) return;
    Log::Try([] { ZDSharing::Instance().Save(); }, this);  // a full disk must not keep a child here
    leaving = !_supervisorSceneLoader->StartSceneSingleAsync(_middleSceneName).IsFaulted();
}

void ZDCSpecialRoomBackButton::Describe(TypeBuilder<ZDCSpecialRoomBackButton>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCSpecialRoomBackButton");
    type.Base<ZDBehaviour>();
    type.Field("_supervisorSceneLoader", &ZDCSpecialRoomBackButton::_supervisorSceneLoader);
    type.Field("_backButtonSceneObject", &ZDCSpecialRoomBackButton::_backButtonSceneObject);
    type.Field("_middleSceneName", &ZDCSpecialRoomBackButton::_middleSceneName);
    type.Method("GoBackToMainGame", &ZDCSpecialRoomBackButton::GoBackToMainGame);
}
template struct Registered<ZDCSpecialRoomBackButton>;
