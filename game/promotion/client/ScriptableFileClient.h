#pragma once
#include "engine/scene/Asset.h"
#include "game/promotion/client/IFileClient.h"

/// A client that scenes and other assets refer to. All who name the same one share its index and its cache.
class ScriptableFileClient : public Asset, public IFileClient {
public:
    InitializationState InitState() const override { return initState; }

protected:
    InitializationState initState = InitializationState::NotInitialized;

    void SendInitStateChanged(InitializationState state) { InitStateChanged.Raise(state); }

private:
    static void Describe(TypeBuilder<ScriptableFileClient>& type);
    friend TypeAccess;
};
