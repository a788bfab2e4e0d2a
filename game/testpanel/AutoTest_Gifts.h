#pragma once
#include <string>
#include <vector>
#include "engine/scene/Component.h"
#include "game/core/values/ScriptableValue.h"

/// The page on which a tester gets the next daily gift without waiting for tomorrow, or begins the week again.
class AutoTest_Gifts : public Component {
public:
    std::string giftsNamePrefix;  // in the names of the day gifts, and of nothing else

    void ButtonPressed(int index);  // 0 the next gift, 1 the reset
    void Reset();
    void Refresh();
    void OnNewDay(int32_t) { Refresh(); }

protected:
    void Start() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::vector<Ref<Button>> _buttons;
    Ref<Picture> _progress;
    Ref<Label> _gifts;
    Ref<ScriptableIntValue> _currentDay, _currentYearDay;

    void CDayChanged(IObservableValue<int32_t>*) { Refresh(); }

    static void Describe(TypeBuilder<AutoTest_Gifts>& type);
    friend TypeAccess;
};
