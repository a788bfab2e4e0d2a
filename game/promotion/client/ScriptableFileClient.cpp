#include "game/promotion/client/ScriptableFileClient.h"
#include "engine/core/TypeBuilder.h"

void ScriptableFileClient::Describe(TypeBuilder<ScriptableFileClient>& type) {
    type.Name("Game", "ScriptableFileClient");
    type.Base<Asset, IFileClient>();
}
template struct Registered<ScriptableFileClient>;
