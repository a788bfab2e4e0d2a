#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Surroundings.h"

namespace engine {

/// Makes everything at and below its object fainter. At 0 that takes no touches either.
class Opacity : public Component, public ISurround {
public:
    float alpha = 1;

    void Surround(Surroundings& element) const override;

private:
    static void Describe(TypeBuilder<Opacity>& type);
    friend TypeAccess;
};

}
