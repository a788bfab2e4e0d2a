#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/objects/IFixture.h"

/// A wall of pictures. Each tap draws another background by lot, and a face for each portrait.
class ZDCCastleHallWayPicturesAnimation : public Component, public IFixture {
public:
    std::vector<Ref<SpriteRenderer>> character;  // the portraits
    std::vector<Ref<Sprite>> characterPictures;
    std::vector<Ref<SceneObject>> backGrounds;  // the first is shown at the start
    Ref<AudioClip> hallwatChangingPicturesOnWall;

    int KeptState() const override;
    void TakeUpState(int) override;

protected:
    void Start() override;

private:
    int oldPictureIndex = 0;    // the background that is shown
    int oldCharacterIndex = 0;  // the face last given out; a portrait that draws it keeps its own

    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCCastleHallWayPicturesAnimation>& type);
    friend TypeAccess;
};
