#pragma once
#include <vector>
#include "game/core/identifiers/ZDIdentifierHolder.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDSocket;

/// Lets the socket beside it take only the objects with the listed numbers; an empty list, none.
class ZDObjectsSocket : public ZDBehaviour {
public:
    std::vector<ZDIdentifierHolder> IDList;
    Ref<ZDSocket> socket;

    bool ShouldIgnore(ZDDraggableObject* draggable, Vec2 position);

protected:
    void Wake() override;

private:
    static void Describe(TypeBuilder<ZDObjectsSocket>& type);
    friend TypeAccess;
};
