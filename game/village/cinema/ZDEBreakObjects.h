#pragma once
#include "engine/core/math/Color.h"
#include "game/core/objects/ZDInteractive.h"

/// Shatters when it falls more than three units. The shards lie for a while and fade, and it comes back whole.
class ZDEBreakObjects : public ZDInteractive {
public:
    Ref<Sprite> brokenSprite;  // is shown 0.55 lower than the whole one
    Ref<AudioClip> breakSound;
    Color DefaultColor{1, 1, 1, 1};
    bool isDestroyed = false;

    void DestroyedSpriteActivate();

protected:
    void Start() override;
    void OnEnabled() override;
    void OnPointerUp(Object*, Vec2) override { mouseUpPosY = WorldPositionY(); }

private:
    float mouseUpPosY = 0;
    Ref<Sprite> wholeSprite;  // set while it lies in shards; saved

    Ref<SpriteRenderer> Picture() const;
    void HandleGroundDropped(Object* sender, const Collision& collision);
    void MakeWhole(Object* sender);
    Routine Fade();

    static void Describe(TypeBuilder<ZDEBreakObjects>& type);
    friend TypeAccess;
};
