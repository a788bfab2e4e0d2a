#include "game/saving/slots/savers/DailyProgressSaver.h"
#include "engine/core/TypeBuilder.h"
#include "game/saving/slots/local/SaveSlotExtensions.h"
#include "game/saving/slots/local/SaveSlotVar.h"
#include "game/saving/slots/savers/DailyState.h"

void DailyProgressSaver::Start() {
    _saveSlot = _saveSlotVar->Value();
    if (!_saveSlot) return Log::Error("There is no current save slot", this);
    auto state = SaveSlotExtensions::ReadOr(_saveSlot->LoadAll(), _saveKey, DailyState{0, -1});
    _currentDay->SetValue(state.CurrentDay);
    _currentYearDay->SetValue(state.CurrentYearDay);
    _currentDay->ValueChanged.Add(this, &DailyProgressSaver::Save);
    _currentYearDay->ValueChanged.Add(this, &DailyProgressSaver::Save);
}

void DailyProgressSaver::Save(IObservableValue<int32_t>*) {
    DailyState state{_currentDay->Value(), _currentYearDay->Value()};
    _saveSlot->Keep(_saveKey, ToBytes(Json::Write(state)));
}

void DailyProgressSaver::Describe(TypeBuilder<DailyProgressSaver>& type) {
    type.Name("Game", "SaveSystem.Client.DailyProgressSaver");
    type.Base<Component>();
    type.Field("_currentDay", &DailyProgressSaver::_currentDay);
    type.Field("_currentYearDay", &DailyProgressSaver::_currentYearDay);
    type.Field("_saveSlotVar", &DailyProgressSaver::_saveSlotVar);
    type.Field("_saveKey", &DailyProgressSaver::_saveKey);
}
template struct Registered<DailyProgressSaver>;
