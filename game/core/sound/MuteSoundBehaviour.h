#pragma once
#include "engine/scene/Component.h"
#include "game/core/handles/RefCounter.h"

/// Mutes the room while its object is enabled.
class MuteSoundBehaviour : public Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    RefCounter::Handle _handle;

    static void Describe(TypeBuilder<MuteSoundBehaviour>& type);
    friend TypeAccess;
};
