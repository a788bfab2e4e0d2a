#pragma once
#include <vector>
#include "game/core/identifiers/ZDIdentifierHolder.h"
#include "game/core/sockets/ZDSensitiveTargetBase.h"

/// A place for any thing of a list, while it has room.
class ZDESimpleSensitiveTargetLists : public ZDSensitiveTargetBase {
public:
    int maxAcceptedItems = 1;  // every child counts
    std::vector<ZDIdentifierHolder> IDList;

    bool ValidateDraggable(ZDDraggableObject* draggable, Vec2 pointerPosition) override;

private:
    static void Describe(TypeBuilder<ZDESimpleSensitiveTargetLists>& type);
    friend TypeAccess;
};
