#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDClickableObject;
class ZDESoupLaddle;
class ZDSocket;

/// A pot of soup: a press puts a full ladle into the finger, so its clickable must not act as background. The soup
/// shrinks with each serving until it is gone; filling the pot again is left to the scene.
class ZDESoupLaddleSpawner : public ZDBehaviour {
public:
    static constexpr float yOffset = 0.075f, laddleRotation = 285;
    static constexpr Vec3 _scaleWhenPicked{0.12f, 0.5f, 0};

    Ref<SceneObject> soupSprite;  // with two children: the surface, and what swims on it
    Ref<SceneObject> laddleBlueprint;
    int soupSpriteScale = 20;    // a serving takes one in so many parts of what is left
    Ref<AudioClip> eatingSound;  // for cutlery

    static Ref<ZDESoupLaddleSpawner> Of(const ZDSocket& potSocket);

    bool isEmpty() const;
    Ref<Sprite> GetSoupSprite() const;
    Color GetSoupColor() const;
    void ScaleSoup();  // one serving less
    void PutSoupOnLaddle(ZDESoupLaddle* ladle);
    Ref<SceneObject> laddleInstance() const { return _laddleInstance; }  // the last one that it gave
    Ref<SceneObject> soupInstance() const { return _soupInstance; }      // and what that was filled with
    Vec2 soupScale() const { return _scaleWhenPicked; }

protected:
    void Start() override;

private:
    Ref<ZDClickableObject> clickableObject;
    Ref<SceneObject> _laddleInstance, _soupInstance;

    Ref<SceneObject> SoupPart(int index) const;
    bool HasServing() const;
    void Clickable_OnPointerDown(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDESoupLaddleSpawner>& type);
    friend TypeAccess;
};
