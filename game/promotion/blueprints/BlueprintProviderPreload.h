#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/tasks/CancelSource.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class BlueprintProvider;
class FileClientCore;

/// Downloads a provider's bundle when the scene starts, so that its view need not wait for the network later.
class BlueprintProviderPreload : public Component {
public:
    Ref<BlueprintProvider> _blueprintProvider;
    Ref<FileClientCore> _fileClientCore;

protected:
    void Start() override { Preload(); }
    void OnDestroyed() override { _cancellationTokenSource.Cancel(); }

private:
    CancelSource _cancellationTokenSource;

    Task<> Preload();

    static void Describe(TypeBuilder<BlueprintProviderPreload>& type);
    friend TypeAccess;
};
