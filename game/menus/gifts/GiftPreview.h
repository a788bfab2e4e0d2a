#pragma once
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// The picture of a gift that flies from its bubble to where the gift stands, and bursts there.
class GiftPreview : public Component {
public:
    static constexpr int PhotoSize = 512;  // pixels each way

    static void Fly(const SceneObject& gift, Vec2 from, SceneObject* burst);

protected:
    void OnDestroyed() override;

private:
    Ref<Sprite> picture;
    Ref<SceneObject> burst;

    void Arrive();

    static void Describe(TypeBuilder<GiftPreview>& type);
    friend TypeAccess;
};
