#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"

/// A globe that turns for ever, by ten pictures a second.
class ZDEEarthGlobe : public ZDInteractive {
public:
    std::vector<Ref<Sprite>> sprites;

protected:
    void OnEnabled() override;

private:
    Routine ChangingSpritesBetweenSeconds();

    static void Describe(TypeBuilder<ZDEEarthGlobe>& type);
    friend TypeAccess;
};
