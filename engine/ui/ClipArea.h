#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Surroundings.h"

namespace engine {

/// Cuts everything at and below its object to its rectangle, for eyes and fingers alike. They nest. A turned
/// rectangle counts as the upright one around it.
class ClipArea : public Component, public ISurround {
public:
    void Surround(Surroundings& element) const override;

private:
    static void Describe(TypeBuilder<ClipArea>& type);
    friend TypeAccess;
};

}
