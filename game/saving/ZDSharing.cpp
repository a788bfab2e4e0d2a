#include "game/saving/ZDSharing.h"
#include "engine/core/Log.h"
#include "engine/scene/Scenes.h"
#include "game/core/identifiers/RComponent.h"
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/identifiers/RShareItem.h"
#include "game/core/world/ZDGameManager.h"
#include "game/saving/ZDShareItem.h"
#include "game/serialization/files/AppFileInterface.h"
#include "game/serialization/files/IFileInterface.h"
#include "game/serialization/graph/StateVariableSerializers.h"

namespace {
bool IsSharingOn() {
    auto game = ZDGameManager::Instance();
    return game && game->enableSharing;
}

// Every handler runs; what they fail at is logged and stops neither saving nor loading.
void RaiseLogged(const Event<>& event) {
    Log::Try([&] { event.RaiseAll(); });
}
}

ZDSharing& ZDSharing::Instance() {
    static ZDSharing& sharing = *new ZDSharing;  // outlives the last scene's callbacks
    return sharing;
}

void ZDSharing::SetupSharing() {}

void ZDSharing::Save() {
    if (!IsSharingOn()) return;
    beforeSave = true;
    RaiseLogged(onBeforeSave);
    beforeSave = false;
    RaiseLogged(onAfterSave);
}

void ZDSharing::Load() {
    if (IsSharingOn()) {
        IsLoading = true;
        RaiseLogged(onBeforeLoad);
        IdentifierDictionary identifiers = ZDIdentifier::GetIdentifierDictionary();
        RSceneObject::AssignAllSceneObjects(identifiers);
        FsmSceneObjectSerialization::AssignAllSceneObjects(identifiers);
        FsmObjectSerialization::AssignAllComponents(identifiers);
        RComponent::AssignAllComponents(identifiers);
        std::vector<Ref<ZDShareItem>> items;
        Scenes::All(items, Where::ActiveScene, Inactive::Include);
        RShareItem::AssignAll(items);
        IsLoading = false;
    }
    RaiseLogged(onAfterLoad);
}

void ZDSharing::DeleteAllSavesOfGames() {}

void ZDSharing::SaveToRestoreFolder(ZDShareItem* shareItem) {
    // There is no other game to go home to yet, so the visitor only leaves the room.
    if (shareItem) shareItem->Owner().SetActive(false);
}

void ZDSharing::AutoInitialize() {}
const std::string& ZDSharing::ShareFolderDirectory() {
    const std::shared_ptr<IFileInterface>& files = AppFileInterface::FileInterface();
    return _shareFolderDirectory = files->RootPath() + "/" + SharingVersionPrefix + SharingVersion;
}
std::string ZDSharing::MyGameDirectory() const { return {}; }
RuntimeAssetDatabase* ZDSharing::AssetDatabase() const { return nullptr; }
bool ZDSharing::HasOwnList() const { return false; }
