#include "game/testpanel/AutoTest_Gifts.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDRoom.h"
#include "game/menus/daily/DayRewardPanel.h"
#include "game/menus/daily/ZDDayGiftItem.h"
#include "game/saving/ZDSaveManager.h"
#include "game/testpanel/AutoTestRows.h"

void AutoTest_Gifts::Start() {
    for (int i = 0; i < std::ssize(_buttons); ++i)
        AutoTestRows::Bind(*_buttons[i], {this, &AutoTest_Gifts::ButtonPressed, i});
}

void AutoTest_Gifts::OnEnabled() {
    _currentDay->ValueChanged.Add(this, &AutoTest_Gifts::CDayChanged);
    Refresh();
}

void AutoTest_Gifts::OnDisabled() { _currentDay->ValueChanged.Remove(this, &AutoTest_Gifts::CDayChanged); }

void AutoTest_Gifts::Refresh() {
    const int day = _currentDay->Value() + 1;
    _progress->fillAmount = std::clamp(static_cast<float>(day) / DayRewardPanel::Days, 0.f, 1.f);
    _gifts->text = std::to_string(day);
}

void AutoTest_Gifts::ButtonPressed(int index) {
    if (index == 0) {
        _currentYearDay->SetValue(-1);
        // Looked for each time, because this page outlives scenes.
        if (const auto dreward = ZDUtilities::FindComponent<DayRewardPanel>()) dreward->BeginDailyGift();
    } else {
        Reset();
    }
    if (auto saves = ZDSaveManager::Instance()) saves->Save();
    Refresh();
}

void AutoTest_Gifts::Reset() {
    _currentDay->SetValue(0);
    if (giftsNamePrefix.empty()) return;
    Ref<SceneObject> burst;
    for (const auto& gift : ZDUtilities::FindAllComponentsOfType<ZDDayGiftItem>())
        if (!burst) burst = gift->particleSystemBlueprint;

    for (const Ref<Transform>& place : ZDUtilities::GetAllSceneObjects()) {
        if (!place) continue;
        SceneObject& object = place->Owner();
        if (object.name.find(giftsNamePrefix) == object.name.npos || object.Get<ZDDayGiftItem>()) continue;
        // Hidden in a hand or on a head, it would block that place.
        if (const auto thing = object.Get<ZDDraggableObject>(); thing && thing->HaveASocketParent())
            thing->ResetToInitialPosition(false);
        auto& gift = object.Add<ZDDayGiftItem>();
        if (const auto room = object.Above<ZDRoom>()) gift.RoomTag = room->RoomTag;
        gift.particleSystemBlueprint = burst;
        object.SetActive(false);
    }
}

void AutoTest_Gifts::Describe(TypeBuilder<AutoTest_Gifts>& type) {
    type.Name("Game", "AutoTest_Gifts");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("giftsNamePrefix", &AutoTest_Gifts::giftsNamePrefix);
    type.Field("_buttons", &AutoTest_Gifts::_buttons);
    type.Field("_progress", &AutoTest_Gifts::_progress);
    type.Field("_gifts", &AutoTest_Gifts::_gifts);
    type.Field("_currentDay", &AutoTest_Gifts::_currentDay);
    type.Field("_currentYearDay", &AutoTest_Gifts::_currentYearDay);
    type.Method("ButtonPressed", &AutoTest_Gifts::ButtonPressed);
    type.Method("OnNewDay", &AutoTest_Gifts::OnNewDay);
}
template struct Registered<AutoTest_Gifts>;
