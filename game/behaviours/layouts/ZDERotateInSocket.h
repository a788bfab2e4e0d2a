#pragma once
#include <string>
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

/// Turns what the socket beside it receives, by the thing's name.
class ZDERotateInSocket : public ZDBehaviour {
public:
    struct DraggRotate {
        std::string containName;
        float rotate = 0;
        static void Describe(TypeBuilder<DraggRotate>& type);
    };

    std::vector<DraggRotate> rotateList;  // the first that a name contains counts, whatever the letter case
    bool onlyAcceptList = false;          // refuses other names; here the letter case does count

    bool IgnoreDraggable(ZDDraggableObject* draggable, Vec2 position);

protected:
    void Start() override;

private:
    Ref<ZDSocket> socket;

    void HandleRecieve(Object* sender, ZDDraggableObject* draggable);

    static void Describe(TypeBuilder<ZDERotateInSocket>& type);
    friend TypeAccess;
};
