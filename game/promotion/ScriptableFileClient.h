#pragma once
#include "engine/scene/Asset.h"
#include "game/promotion/IFileClient.h"

/// A client that scenes and other assets refer to.
class ScriptableFileClient : public Asset, public IFileClient {
    static void Describe(TypeBuilder<ScriptableFileClient>& type);
    friend TypeAccess;
};
