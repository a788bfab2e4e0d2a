#pragma once
#include "game/core/sockets/ZDResponse.h"

/// Stands beside the socket of a puzzle, and celebrates when the last place is filled.
class CheerWhenFull : public ZDResponse {
public:
    Ref<AudioClip> sound;
    Event<> OnFull;
    bool isRewarded = false;  // until it is empty again: one piece in and out is no new deed

protected:
    void OnReceivedObject(Object* sender, ZDDraggableObject* draggable) override;
    void OnRemovedObject(Object* sender, ZDDraggableObject* draggable) override;

private:
    static void Describe(TypeBuilder<CheerWhenFull>& type);
    friend TypeAccess;
};
