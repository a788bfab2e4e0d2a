#pragma once
#include "engine/scene/Component.h"
#include "game/core/handles/RefCounter.h"

/// Silences the room and drops what fingers hold while something covers it. The shares outlive scenes;
/// one of these in the game scene applies them, from the moment the game has started.
class RoomMuteBehaviour : public Component {
public:
    static RefCounter::Handle GetHandle();

    void RefCountChanged(RefCounter* counter, uint32_t count);
    void SoundController(bool status);  // true: muted

protected:
    void Start() override;
    void OnDestroyed() override;

private:
    static RefCounter& _refCounter();  // made on first use
    Routine YWaitForGame();

    static void Describe(TypeBuilder<RoomMuteBehaviour>& type);
    friend TypeAccess;
};
