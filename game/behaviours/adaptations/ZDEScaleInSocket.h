#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"

/// Draws a thing smaller or larger while it lies in some types of socket.
class ZDEScaleInSocket : public ZDInteractive {
public:
    struct Module {
        SensitiveType socketTag;
        float scale = 0;
        static void Describe(TypeBuilder<Module>& type);
    };

    bool beforeReceive = false;   // so that the socket places it at its new size
    std::vector<Module> modules;  // the first for a type counts

    void ScaleMe(ZDSocket* socket);

protected:
    void OnEnabled() override;
    void Start() override;

private:
    Ref<ZDDraggableObject> draggable;

    void BeforeReceive(Object* sender, ZDSocket* socket);
    void AfterReceive(Object* sender, ZDSocket* socket);
    void Removed(Object* sender, ZDSocket* socket);
    void HandleDestroyEvent(Object* sender);
    void ScaleSprites(float scale);

    static void Describe(TypeBuilder<ZDEScaleInSocket>& type);
    friend TypeAccess;
};
