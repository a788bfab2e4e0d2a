#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"

/// Shows another variant of a thing in some types of socket: a scarf lies folded, but hangs on a hook.
class ZDESceneObjectSwapInSocket : public ZDInteractive {
public:
    struct SwapModule {
        SensitiveType socketTag;
        Ref<SceneObject> sceneObject;
        static void Describe(TypeBuilder<SwapModule>& type);
    };

    Ref<SceneObject> defaultSceneObject;
    bool preview = false;             // also while it is only held over such a socket
    std::vector<SwapModule> modules;  // all for a type are shown

    void Reset();
    void Set(ZDSocket* socket, bool isPreview);

protected:
    void Wake() override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;
    void OnOverSocketEnter(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    void AfterSet();

    static void Describe(TypeBuilder<ZDESceneObjectSwapInSocket>& type);
    friend TypeAccess;
};
