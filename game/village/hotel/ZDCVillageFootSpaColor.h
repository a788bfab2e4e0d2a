#pragma once
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class ZDDraggableObject;
class ZDSocket;

/// On the socket of a foot spa. It only notes in the log that something has come over it.
class ZDCVillageFootSpaColor : public Component {
protected:
    void Start() override;

private:
    Ref<ZDSocket> socket;

    void HandleEnter(Object* sender, ZDDraggableObject* draggable, Vec2 position);

    static void Describe(TypeBuilder<ZDCVillageFootSpaColor>& type);
    friend TypeAccess;
};
