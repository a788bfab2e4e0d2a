#include "game/saving/slots/savers/ForgetBlocksOnReset.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/world/ZDGameManager.h"
#include "game/saving/slots/local/SaveSlot.h"
#include "game/saving/slots/local/SaveSlotVar.h"

void ForgetBlocksOnReset::Start() {
    if (auto game = ZDGameManager::Instance()) game->onBeforeReset.Add(this, &ForgetBlocksOnReset::Forget);
}

void ForgetBlocksOnReset::Forget(Object*) {
    std::shared_ptr<SaveSlot> slot = _saveSlotVar->Value();
    if (!slot) return;
    for (const std::string& key : _keys) Log::Try([&] { slot->Delete(key, true); }, this);
}

void ForgetBlocksOnReset::Describe(TypeBuilder<ForgetBlocksOnReset>& type) {
    type.Name("Game", "SaveSystem.Client.ForgetBlocksOnReset");
    type.Base<Component>();
    type.Field("_saveSlotVar", &ForgetBlocksOnReset::_saveSlotVar);
    type.Field("_keys", &ForgetBlocksOnReset::_keys);
}
template struct Registered<ForgetBlocksOnReset>;
