#pragma once
#include "game/core/sockets/ZDResponse.h"

/// Stands beside the socket of a puzzle, and celebrates when the last place is filled.
class CheerWhenFull : public ZDResponse {
public:
    Ref<AudioClip> sound;
    Event<> OnFull;

protected:
    void OnReceivedObject(Object* sender, ZDDraggableObject* draggable) override;

private:
    static void Describe(TypeBuilder<CheerWhenFull>& type);
    friend TypeAccess;
};
