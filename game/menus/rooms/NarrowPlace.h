#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// Where the screen is as narrow as a tablet's, puts a decoration elsewhere, and in another size: buttons on the edges
/// would cover it where it stands.
class NarrowPlace : public ZDBehaviour {
public:
    Vec2 position{0, 0};
    float scale = 1;

protected:
    void Start() override;
    void Update() override;

private:
    static constexpr float narrow = 1.5f;  // width by height

    Vec2 widePosition, wideScale;
    bool isNarrow = false;

    static void Describe(TypeBuilder<NarrowPlace>& type);
    friend TypeAccess;
};
