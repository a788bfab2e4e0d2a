#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDClickSpawner;
class ZDSocket;

/// A holder on the wall that hands out sheets. Every roll that is dropped into it adds nine more.
class ZDCBathRoomToiletPaperHolder : public ZDBehaviour {
public:
    Ref<ZDSocket> socket;                       // for rolls
    Ref<ZDClickSpawner> spawner;                // of the sheets
    std::vector<Ref<SceneObject>> gameObjects;  // the first is the paper on the holder

protected:
    void Start() override;

private:
    void Socket_OnReceivedObject(Object* sender, ZDDraggableObject* roll);
    void HandleSheet(Object* sender, ZDDraggableObject* sheet);
    void ShowPaper();

    static void Describe(TypeBuilder<ZDCBathRoomToiletPaperHolder>& type);
    friend TypeAccess;
};
