#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"

/// Each tap makes an animal appear for five seconds, never the same one twice in a row.
class ZDCFairySpawnAnimalStore : public ZDInteractive {
public:
    Ref<SceneObject> spawner;          // where
    Ref<SceneObject> animalBlueprint;  // has its picture at or below a child "Sprites"
    Ref<SceneObject> sprite;           // that child of the last one
    std::vector<Ref<Sprite>> sprites;  // the first is never drawn by lot
    int randomIndex = 0, lastIndex = 0;

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Ref<Animator> onStage;  // the last one, while it is there
    bool goesRight = false;

    static void Describe(TypeBuilder<ZDCFairySpawnAnimalStore>& type);
    friend TypeAccess;
};
