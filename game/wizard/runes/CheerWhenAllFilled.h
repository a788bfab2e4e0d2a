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
    bool isRewarded = false;  // until all are empty again: one rune in and out is no new deed

protected:
    void Wake() override;

private:
    void HandleReceived(Object* sender, ZDDraggableObject* draggable);
    void HandleRemoved(Object* sender, ZDDraggableObject* draggable);

    static void Describe(TypeBuilder<CheerWhenAllFilled>& type);
    friend TypeAccess;
};
