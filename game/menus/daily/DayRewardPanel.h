#pragma once
#include <string>
#include <vector>
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/handles/RefCounter.h"
#include "game/core/identifiers/ZDIdentifierHolder.h"
#include "game/core/utilities/ObjectInterogation.h"
#include "game/runtime/backkey/IHandleBackButton.h"

class RefCountedVisibilityControl;
struct RoomInformations;
class ScriptableIntValue;

/// The popup with seven gifts, one for each day on which the child plays. Skipping days loses nothing, and after the
/// seventh it never opens again. Closed, it is scaled to nothing but stays active, so that it can wait. Who closes it
/// by its cross or the back key gets the gift later: the next room asks again.
class DayRewardPanel : public Component, public IHandleBackButton {
public:
    struct DayGift {
        Ref<SceneObject> checkedObject;  // once the day is collected
        Ref<SceneObject> coverObject;    // until the day is reached
        Ref<SceneObject> prize;
        Ref<Label> currentDayText;
        Ref<Picture> dayImage;
        ZDIdentifierHolder item;  // the object that is given

        static void Describe(TypeBuilder<DayGift>& type);
    };

    static constexpr int Days = 7;
    static inline Event<> OnGiftRecived;

    std::vector<DayGift> gifts;
    Ref<Button> collectButton, closeButton;
    Ref<Sprite> Day;  // replaces today's picture
    std::string todayTextKey;
    Ref<SceneObject> particle;
    ObjectInterogation<> shouldNotShow;
    std::vector<std::string> ignoredScenes;
    std::vector<std::string> specialRoomsToIgnore{"Aquarium", "HamsterTank"};
    Ref<ScriptableIntValue> _currentDayValue;  // how many were collected
    Ref<ScriptableIntValue> _yearDay;          // of the last collection; -1: never
    Ref<RefCountedVisibilityControl> _visibilityControl;
    Event<std::string> OnDailyGiftCollected;  // with the day's number, from "1"

    void BeginDailyGift();  // opens the popup, if this is a day and a place for it
    void GetDayReward();
    void CloseDailyRewardPopup();
    bool IsNewDay() const;
    bool IsVisible() const;
    bool HandlesBack() override { return IsVisible(); }
    void HandleBackButton() override { CloseDailyRewardPopup(); }

protected:
    void Start() override;
    void OnDestroyed() override;

private:
    RefCounter::Handle _visibleHandle, quiet;
    RoutineHandle dayBegin, getDay;
    bool isGiving = false;  // the camera's move to the gift must not open the popup anew
    std::vector<std::pair<Ref<Label>, std::string>> restoreText;
    std::vector<std::pair<Ref<Picture>, Ref<Sprite>>> restoreImage;

    int Collected() const;
    Ref<SceneObject> ObjectOf(int day) const;
    bool IsIgnoredPlace() const;
    void HandleRoomChanged(RoomInformations* room);
    void GiveCollectedDays();
    void SelectCurrentDay(int day);
    void Close();
    Routine YStart();
    Routine BeginDay(int day);
    Routine YCelebrateDay(Ref<Transform> picture);
    Routine YGetDay(int day);

    static void Describe(TypeBuilder<DayRewardPanel>& type);
    friend TypeAccess;
};
