#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Draws the sprite on its object as a liquid: cut off at a level that stays horizontal while the container tilts.
class ZDEWaterSpriteController : public Component {
public:
    float fill = 0;         // 0 to 1
    float circleShink = 0;  // how round the surface looks; 0 is a straight line

    Color color() const;
    void SetColor(const Color& color);

protected:
    void LateUpdate() override;

private:
    static void Describe(TypeBuilder<ZDEWaterSpriteController>& type);
    friend TypeAccess;
};
