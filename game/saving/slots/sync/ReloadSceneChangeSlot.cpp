#include "game/saving/slots/sync/ReloadSceneChangeSlot.h"
#include <stdexcept>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneLoad.h"
#include "engine/scene/Scenes.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/saving/slots/local/SaveSlot.h"
#include "game/saving/slots/local/SaveSlotControllerVar.h"
#include "game/saving/slots/local/SaveSlotVar.h"
#include "game/saving/slots/sync/SyncUtilities.h"

Task<> ReloadSceneChangeSlot::ChangeSlotAsync(std::shared_ptr<SaveSlot> slot) {
    Log::Info("Changing slot.");
    const std::shared_ptr<SaveSlot> leaving = _saveSlotVar->Value();
    const bool isForgotten = slot->WasSynced() && SyncUtilities::IsUntouched(*leaving);
    try {
        ZDSharing::Instance().Save();
        ZDSharing::Instance().ChangeChild(slot->SlotId);
    } catch (...) {                    // the disk is full, say: who plays goes on
        ZDSharing::Instance().Load();  // each save sends the visitors away
        throw;
    }
    SaveSlotController::SetPlaying(*slot);

    Ref<SceneLoad> load = Scenes::Load(_sceneName);
    if (!load) throw std::runtime_error("There is no scene " + _sceneName);
    _saveSlotVar->SetValue(slot);
    while (load && !load->IsDone()) co_await NextFrame();
    co_await NextFrame();
    if (isForgotten) _saveSlotController->Value()->Delete(leaving);
}

void ReloadSceneChangeSlot::Describe(TypeBuilder<ReloadSceneChangeSlot>& type) {
    type.Name("Game", "SaveSystem.UI.ReloadSceneChangeSlot");
    type.Base<ChangeSlotLogic>();
    type.Field("_saveSlotVar", &ReloadSceneChangeSlot::_saveSlotVar);
    type.Field("_saveSlotController", &ReloadSceneChangeSlot::_saveSlotController);
    type.Field("_sceneName", &ReloadSceneChangeSlot::_sceneName);
}
template struct Registered<ReloadSceneChangeSlot>;
