#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDESpawnerContentDisplay;
class ZDSocket;

/// Narrows its socket to things whose name contains a text. A spawner's display above it shows what comes back this
/// way at once, instead of after its usual delay.
class ZDCAllowSocketWithName : public ZDBehaviour {
public:
    std::string allowDraggableWithName;

protected:
    void Start() override;

private:
    Ref<ZDSocket> socket;
    Ref<ZDESpawnerContentDisplay> contentDisplay;
    float contentOldDelay = 0;
    bool isHurried = false;

    bool IgnoreInterogation(ZDDraggableObject* draggable, Vec2 position);
    void HandleBeforeReceived(Object* sender, ZDDraggableObject* draggable);
    void ResetDelay();

    static void Describe(TypeBuilder<ZDCAllowSocketWithName>& type);
    friend TypeAccess;
};
