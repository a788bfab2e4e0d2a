#pragma once
#include <memory>
#include "engine/scene/Component.h"
#include "game/core/values/ScriptableValue.h"

class SaveSlot;
class SaveSlotVar;

/// Keeps the two values of the daily reward in the slot: reads them at its start, and writes every change at once.
class DailyProgressSaver : public Component {
protected:
    void Start() override;

private:
    Ref<ScriptableIntValue> _currentDay, _currentYearDay;
    Ref<SaveSlotVar> _saveSlotVar;
    std::string _saveKey = "DailyState";
    std::shared_ptr<SaveSlot> _saveSlot;  // the one that the scene began with

    void Save(IObservableValue<int32_t>* changed);

    static void Describe(TypeBuilder<DailyProgressSaver>& type);
    friend TypeAccess;
};
