#pragma once
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class ZDDraggableObject;
class ZDSocket;

/// Makes the socket beside it refuse everything while more than one thing is held over it.
class ZDELimitSocketInteractionToOne : public Component {
public:
    bool CheckSocketForIgnore(ZDDraggableObject* draggable, Vec2 position);

protected:
    void Start() override;

private:
    Ref<ZDSocket> socket;

    static void Describe(TypeBuilder<ZDELimitSocketInteractionToOne>& type);
    friend TypeAccess;
};
