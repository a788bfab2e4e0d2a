#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class ScriptableStringValue;

/// Decides in the boot scene whether the game keeps its shared files with the hub app or by itself.
class CoreAppLoadingManager : public Component {
public:
    Ref<ScriptableStringValue> coreAppIdentifier;
    Ref<ScriptableStringValue> versionPrefix;  // of the share folder's name

protected:
    void Start() override;
    void Update() override;
    void OnDestroyed() override;

private:
    void Verify();
    void Focus(bool& stopNextCallbacks);

    static void Describe(TypeBuilder<CoreAppLoadingManager>& type);
    friend TypeAccess;
};
