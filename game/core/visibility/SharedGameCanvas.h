#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// The canvas above all others, which the popups of a scene share. One that opens closes the rest first; so
/// does a pause.
class SharedGameCanvas : public Component {
public:
    static inline Ref<SharedGameCanvas> Instance;  // the one that woke last

    void HideAll();

protected:
    void Wake() override;
    void Start() override;
    void OnPause(bool paused) override;

private:
    static void Describe(TypeBuilder<SharedGameCanvas>& type);
    friend TypeAccess;
};
