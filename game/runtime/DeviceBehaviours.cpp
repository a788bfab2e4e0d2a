#include "engine/core/Date.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/device/Settings.h"
#include "engine/scene/Routine.h"
#include "game/core/world/ZDCameraManager.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDGeneralGameManager.h"
#include "game/menus/InAppRating.h"
#include "game/runtime/CheckAvailSpaceBehaviour.h"
#include "game/runtime/PrintAppBundle.h"
#include "game/runtime/ZDReview.h"
#include "game/saving/UIPopup.h"

void CheckAvailSpaceBehaviour::Start() { OnFocus(true); }
void CheckAvailSpaceBehaviour::OnFocus(bool focused) {
    StopRoutine(_check);
    _check = {};
    if (focused) _check = StartRoutine(YCheck());
}
Routine CheckAvailSpaceBehaviour::YCheck() {
    Ref<ZDGameManager> game = ZDGameManager::Instance();
    if (!game) co_return;
    while (game && !game->GameStarted) co_await NextFrame();
    if (Device::Current().freeMB < _requiredMB && _popup) _popup->Show();
    _check = {};
}
void CheckAvailSpaceBehaviour::Describe(TypeBuilder<CheckAvailSpaceBehaviour>& type) {
    type.Name("Game", "CheckAvailSpaceBehaviour");
    type.Base<Component>();
    type.Field("_popup", &CheckAvailSpaceBehaviour::_popup);
    type.Field("_requiredMB", &CheckAvailSpaceBehaviour::_requiredMB);
}
template struct Registered<CheckAvailSpaceBehaviour>;

void PrintAppBundle::Start() { Log::Info("Application Identifier: " + Device::Current().app, this); }
void PrintAppBundle::Describe(TypeBuilder<PrintAppBundle>& type) {
    type.Name("Game", "PrintAppBundle");
    type.Base<Component>();
}
template struct Registered<PrintAppBundle>;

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
void ZDReview::OnDestroyed() {
    if (auto cameraManager = ZDCameraManager::Instance()) cameraManager->onRoomChanged.Remove(this, &ZDReview::HandleRoomChanged);
}
bool ZDReview::DayVerification() {
    if (Settings::Has(FirstRunDay)) return NewDay();
    Settings::Set(FirstRunDay, Today());
    return false;
}
// At most one request a day; before there was one, the day of the first run counts.
bool ZDReview::NewDay() { return Today() != Settings::GetInt(Settings::Has(LastRequestDay) ? LastRequestDay : FirstRunDay); }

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
