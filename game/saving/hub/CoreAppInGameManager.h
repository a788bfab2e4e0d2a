#pragma once
#include <memory>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class FileInterfaceConnection;
class ScriptableStringValue;

/// Notices in a play scene that the hub app has come or gone, and builds the scene anew on the files that count then.
/// It must wake before the game manager, which opens the share folder.
class CoreAppInGameManager : public Component {
public:
    Ref<ScriptableStringValue> coreAppIdentifier;

protected:
    void Wake() override;
    void OnDestroyed() override;

private:
    bool _reloading = false;
    std::shared_ptr<FileInterfaceConnection> _connection;  // as at the start of the scene

    void Disconnected();
    void Focus(bool& stopNextCallbacks);
    void Reload();

    static void Describe(TypeBuilder<CoreAppInGameManager>& type);
    friend TypeAccess;
};
