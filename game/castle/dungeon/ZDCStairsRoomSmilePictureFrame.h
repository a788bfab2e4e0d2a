#pragma once
#include <vector>
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/objects/IFixture.h"

/// The portrait of a cat, which opens its eyes and mouth at one tap and closes them at the next.
class ZDCStairsRoomSmilePictureFrame : public Component, public IFixture {
public:
    std::vector<Ref<SceneObject>> eyes, mouth;  // from closed to open
    Ref<AudioClip> stairsMeow;

    int KeptState() const override { return isOpen; }
    void TakeUpState(int) override { PictureClick_OnPointerDown(nullptr, {}); }

protected:
    void Start() override;

private:
    bool isOpen = false;

    void PictureClick_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCStairsRoomSmilePictureFrame>& type);
    friend TypeAccess;
};
