#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDClickSpawner;
class ZDDraggableObject;
class ZDHovering;

/// A box with three spawners of popcorn. Each piece lowers the filling by a level; empty, it takes no more taps
/// until somebody fills it with `popcornState`. At a mouth a piece is eaten out of it.
class ZDEPopcornBox : public ZDBehaviour {
public:
    static constexpr int FullLevel = 5;

    Ref<SpriteRenderer> popcorn;  // the filling
    int currLevel = 0;
    Ref<ZDClickSpawner> popcornSpawnerBlue, popcornSpawnerYellow, popcornSpawnerRed;
    float startY = 0.133f;  // of the filling at level 0
    float step = 0.05f;

    void popcornState(int level);  // a level above the full one is ignored

protected:
    void Start() override;

private:
    Ref<ZDDraggableObject> box;

    void HandleHover(Object* sender, ZDHovering* hover);
    void HandleSpawned(Object* sender, ZDDraggableObject* piece);
    void HandleTakenBack(Object* sender);
    void HandleLeavesPlay(Object*) { popcornState(0); }

    static void Describe(TypeBuilder<ZDEPopcornBox>& type);
    friend TypeAccess;
};
