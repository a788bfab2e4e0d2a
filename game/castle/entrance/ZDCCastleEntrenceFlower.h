#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/core/math/Vec3.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// A flower that grows at three taps, and at the fourth is small again and of the next kind.
class ZDCCastleEntrenceFlower : public Component {
public:
    std::vector<Ref<Sprite>> flowerSprites;  // the last one is never shown
    Ref<SceneObject> flower;

protected:
    void Start() override;

private:
    int stateIndex = 0, spriteIndex = 0;
    bool canClick = true;

    void FlowerClick_OnPointerDown(Object* sender, Vec2 position);
    Vec3 StepScale() const;
    void ScaleFlower();
    void ChangeSprite();
    void CanClickNow() { canClick = true; }

    static void Describe(TypeBuilder<ZDCCastleEntrenceFlower>& type);
    friend TypeAccess;
};
