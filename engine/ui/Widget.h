#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Surroundings.h"

namespace engine {

/// Something that a finger can use. When not interactable it is dimmed and does nothing, but still keeps
/// the touch from what lies below.
class Widget : public Component, public ISurround {
public:
    bool interactable = true;

    void Surround(Surroundings& element) const override;

private:
    static void Describe(TypeBuilder<Widget>& type);
    friend TypeAccess;
};

}
