#include "game/saving/slots/savers/RoomProgressSaver.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/values/ScriptableValue.h"
#include "game/saving/slots/local/SaveSlotExtensions.h"

void RoomProgressSaver::Start() {
    SceneSummarySaver::Start();
    _loaded = true;
    _saveSlot->TakeDownload(_saveKey);
    auto state = SaveSlotExtensions::ReadOr(_saveSlot->LoadAll(), _saveKey, RoomState());
    _currentPercent->SetValue(state.RoomPercent);
    _currentRoom->SetValue(state.RoomName);
}

std::string RoomProgressSaver::Summary() {
    return Json::Write(RoomState{_currentRoom->Value(), _currentPercent->Value()});
}

void RoomProgressSaver::RoomState::Describe(TypeBuilder<RoomState>& type) {
    type.Name("Game", "SaveSystem.Client.RoomProgressSaver+RoomState");
    type.Field("RoomName", &RoomState::RoomName);
    type.Field("RoomPercent", &RoomState::RoomPercent);
}
template struct Registered<RoomProgressSaver::RoomState>;

void RoomProgressSaver::Describe(TypeBuilder<RoomProgressSaver>& type) {
    type.Name("Game", "SaveSystem.Client.RoomProgressSaver");
    type.Base<SceneSummarySaver>();
    type.Field("_currentPercent", &RoomProgressSaver::_currentPercent);
    type.Field("_currentRoom", &RoomProgressSaver::_currentRoom);
}
template struct Registered<RoomProgressSaver>;
