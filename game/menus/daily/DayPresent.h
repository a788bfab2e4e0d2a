#pragma once
#include "engine/scene/Component.h"
#include "game/core/values/IObservableValue.h"

class ScriptableIntValue;

/// The wrapped present that stands in for a day's gift until that day is collected.
class DayPresent : public Component {
public:
    int day = 0;  // from 0
    Ref<ScriptableIntValue> collected;

protected:
    void Start() override;

private:
    void Refresh(IObservableValue<int32_t>* value);

    static void Describe(TypeBuilder<DayPresent>& type);
    friend TypeAccess;
};
