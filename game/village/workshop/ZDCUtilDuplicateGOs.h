#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

/// A designer's tool: lays out a row of copies of `subject` below its object, each with other pictures. The driver's
/// `call` runs its two commands; the game never does.
class ZDCUtilDuplicateGOs : public ZDBehaviour {
public:
    enum class Type : int32_t { Character, Draggable, Clothing };

    void Duplicate();
    void Clear();

private:
    Ref<SceneObject> subject;
    Type type = Type::Character;
    std::vector<Ref<Sprite>> sprites1, sprites2, sprites3, sprites4, sprites5;  // one entry for each copy
    float gap = 0;

    std::vector<Ref<SpriteRenderer>> PartsOf(const SceneObject& copy) const;  // in the order of the five lists

    static void Describe(TypeBuilder<ZDCUtilDuplicateGOs>& type);
    friend TypeAccess;
};
