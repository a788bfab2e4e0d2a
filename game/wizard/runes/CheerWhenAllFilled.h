#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

/// Watches the sockets of a puzzle. When the last one is filled it celebrates, and `glow` shows while all are.
class CheerWhenAllFilled : public ZDBehaviour {
public:
    std::vector<Ref<ZDSocket>> sockets;
    Ref<SceneObject> glow;
    Ref<AudioClip> sound;
    Event<> OnFilled;

protected:
    void Wake() override;

private:
    void HandleReceived(Object* sender, ZDDraggableObject* draggable);
    void HandleRemoved(Object* sender, ZDDraggableObject* draggable);

    static void Describe(TypeBuilder<CheerWhenAllFilled>& type);
    friend TypeAccess;
};
