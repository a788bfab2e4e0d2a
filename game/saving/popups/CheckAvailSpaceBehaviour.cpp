#include "game/saving/popups/CheckAvailSpaceBehaviour.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/world/ZDGameManager.h"
#include "game/runtime/texts/UserInterfaceTranslator.h"
#include "game/saving/UIPopup.h"

// With the first scene the player has come to the app, with later ones only to another place.
void CheckAvailSpaceBehaviour::Start() {
    if (!std::exchange(hasBegun, true)) OnFocus(true);
}
void CheckAvailSpaceBehaviour::OnFocus(bool focused) {
    StopRoutine(_check);
    _check = {};
    if (focused) _check = StartRoutine(YCheck());
}
Routine CheckAvailSpaceBehaviour::YCheck() {
    Ref<ZDGameManager> game = ZDGameManager::Instance();
    if (!game) co_return;
    while (game && !game->GameStarted) co_await NextFrame();
    if (_popup && (Device::Current().freeMB < _requiredMB || !Files::IsKept())) {
        _popup->Show();
        if (!Files::IsKept()) _popup->Owner().Below<UserInterfaceTranslator>()->SetKey("storage_closed");
    }
    _check = {};
}
void CheckAvailSpaceBehaviour::Describe(TypeBuilder<CheckAvailSpaceBehaviour>& type) {
    type.Name("Game", "CheckAvailSpaceBehaviour");
    type.Base<Component>();
    type.Field("_popup", &CheckAvailSpaceBehaviour::_popup);
    type.Field("_requiredMB", &CheckAvailSpaceBehaviour::_requiredMB);
}
template struct Registered<CheckAvailSpaceBehaviour>;
