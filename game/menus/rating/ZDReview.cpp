#include "game/menus/rating/ZDReview.h"
#include "engine/core/Date.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Settings.h"
#include "engine/scene/Routine.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/world/ZDGeneralGameManager.h"
#include "game/menus/rating/InAppRating.h"

namespace {
constexpr const char* FirstRunDay = "ReviewDay";
constexpr const char* LastRequestDay = "oldDay";
int Today() { return Date::Now().ToCalendar().day; }
}

void ZDReview::Start() {
    if (DayVerification()) ZDCameraManager::Instance()->onRoomChanged.Add(this, &ZDReview::HandleRoomChanged);
}
void ZDReview::OnFocus(bool focused) {
    if (focused) DayVerification();
}
bool ZDReview::DayVerification() {
    if (Settings::Has(FirstRunDay)) return NewDay();
    Settings::Set(FirstRunDay, Today());
    return false;
}
// At most one request a day; before there was one, the day of the first run counts.
bool ZDReview::NewDay() {
    return Today() != Settings::GetInt(Settings::Has(LastRequestDay) ? LastRequestDay : FirstRunDay);
}

void ZDReview::HandleRoomChanged(RoomInformations* room) {
    StopRoutines();
    if (!ZDGeneralGameManager::Instance()->IsStartRoom(room)) StartRoutine(ShowReview());
}
Routine ZDReview::ShowReview() {
    co_await Seconds(10);
    Show();
    ZDCameraManager::Instance()->onRoomChanged.Remove(this, &ZDReview::HandleRoomChanged);
    Settings::Set(LastRequestDay, Today());
}
void ZDReview::Show() {
    if (InAppRating::CanShowRatingWindow()) InAppRating::RequestRatingWindow();
}
void ZDReview::Describe(TypeBuilder<ZDReview>& type) {
    type.Name("Game", "ZDReview");
    type.Base<Component>();
    type.Method("Show", &ZDReview::Show);
}
template struct Registered<ZDReview>;
