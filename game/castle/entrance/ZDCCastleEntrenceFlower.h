#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/core/math/Vec3.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/objects/IFixture.h"

/// A flower that grows at three taps, and at the fourth is small again and of the next kind.
class ZDCCastleEntrenceFlower : public Component, public IFixture {
public:
    std::vector<Ref<Sprite>> flowerSprites;  // the last one is never shown
    Ref<SceneObject> flower;

    int KeptState() const override { return 4 * spriteIndex + stateIndex; }
    void TakeUpState(int) override;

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
