#pragma once
#include <vector>
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/objects/IFixture.h"

/// A monster's hand that one tap unfolds and the next folds back.
class ZDCStairsRoomMonsterHand : public Component, public IFixture {
public:
    std::vector<Ref<SceneObject>> hands;  // from folded to unfolded
    Ref<AudioClip> armOn;

    int KeptState() const override { return isOpen; }
    void TakeUpState(int) override { MonsterHandClick_OnPointerDown(nullptr, {}); }

protected:
    void Start() override;

private:
    bool isOpen = false;

    void MonsterHandClick_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCStairsRoomMonsterHand>& type);
    friend TypeAccess;
};
