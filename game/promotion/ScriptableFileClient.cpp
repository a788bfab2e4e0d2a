#include "game/promotion/ScriptableFileClient.h"
#include "engine/core/TypeBuilder.h"
#include "game/promotion/DirectoryFileClient.h"

void ScriptableFileClient::Describe(TypeBuilder<ScriptableFileClient>& type) {
    type.Name("Game", "ScriptableFileClient");
    type.Base<Asset, IFileClient>();
}
template struct Registered<ScriptableFileClient>;
