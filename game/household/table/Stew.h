#pragma once
#include "engine/core/math/Color.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDSocket;

/// On the socket over a pot of soup. Food that is dropped in is cooked, and lies in its place again later; a bowl that
/// is dipped fills, and so does a spoon.
class Stew : public ZDBehaviour {
public:
    static constexpr float SecondsToFill = 0.5f;

    Color soup{1, 1, 1, 1};  // where no ladle tells it
    Ref<AudioClip> foodSound, bowlSound;
    Ref<SceneObject> splash;  // a blueprint

    Color SoupColor() const;
    bool TakeServing();  // false when the pot is empty

protected:
    void Start() override;

private:
    Ref<ZDSocket> socket;

    void Cook(Object* sender, ZDDraggableObject* food);
    void FillBowl(Object* sender, ZDDraggableObject* bowl, Vec2 position);

    static void Describe(TypeBuilder<Stew>& type);
    friend TypeAccess;
};
