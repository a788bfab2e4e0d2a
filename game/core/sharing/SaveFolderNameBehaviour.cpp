#include "game/core/sharing/SaveFolderNameBehaviour.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

void SaveFolderNameBehaviour::Wake() {
    if (!isApplied) Apply();
}

void SaveFolderNameBehaviour::Apply() {
    isApplied = true;
    SaveFolderName = _defaultGameSaveFolder;
    if (SaveFolderName.empty()) Log::Error("invalid save folder name in " + Owner().name, this);
}

void SaveFolderNameBehaviour::Describe(TypeBuilder<SaveFolderNameBehaviour>& type) {
    type.Name("Game", "Zandrel.Core.SaveFolderNameBehaviour");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_defaultGameSaveFolder", &SaveFolderNameBehaviour::_defaultGameSaveFolder);
}
template struct Registered<SaveFolderNameBehaviour>;
