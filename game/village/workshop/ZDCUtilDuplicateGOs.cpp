#include "game/village/workshop/ZDCUtilDuplicateGOs.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/characters/wearables/ZDEClothing.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
#include "game/kit/Lists.h"

void ZDCUtilDuplicateGOs::Clear() {
    while (NumOfChilds() > 0) DestroyNow(&Place().Children().back()->Owner());
}

void ZDCUtilDuplicateGOs::Duplicate() {
    Clear();
    if (!subject) return;
    for (int i = 0; i < Kit::Count(sprites1); ++i) {
        SceneObject& copy = Copy(*subject, &Owner());
        copy.Place().SetPosition({gap * static_cast<float>(i), 0, 0});
        std::vector<Ref<SpriteRenderer>> parts = PartsOf(copy);
        int part = 0;
        for (const auto* list : {&sprites1, &sprites2, &sprites3, &sprites4, &sprites5})
            if (Ref<SpriteRenderer> renderer = Kit::At(parts, part++)) renderer->sprite = Kit::At(*list, i);
    }
}

std::vector<Ref<SpriteRenderer>> ZDCUtilDuplicateGOs::PartsOf(const SceneObject& copy) const {
    if (auto doll = copy.Get<ZDECharacterController>(); doll && type == Type::Character) {
        const CharacterVisualData& look = doll->visualData;
        return {look.headRenderer, look.eyesOpenRenderer, look.hairRenderer2, look.makeupRenderer};
    }
    if (auto thing = copy.Get<ZDDraggableObject>(); thing && type == Type::Draggable)
        return {thing->Sprites()->MainSprite()};

    std::vector<Ref<SpriteRenderer>> parts;
    if (auto outfit = copy.Get<ZDEClothing>(); outfit && type == Type::Clothing)
        for (SceneObject* drawing : {outfit->adultSet.standing, outfit->adultSet.sitting, outfit->childSet.standing,
                                     outfit->childSet.sitting, outfit->folded})
            parts.push_back(drawing ? drawing->Get<SpriteRenderer>() : nullptr);
    return parts;
}

void Describe(TypeBuilder<ZDCUtilDuplicateGOs::Type>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCUtilDuplicateGOs+Type");
    type.Choice("Character", ZDCUtilDuplicateGOs::Type::Character);
    type.Choice("Draggable", ZDCUtilDuplicateGOs::Type::Draggable);
    type.Choice("Clothing", ZDCUtilDuplicateGOs::Type::Clothing);
}
template struct Registered<ZDCUtilDuplicateGOs::Type>;

void ZDCUtilDuplicateGOs::Describe(TypeBuilder<ZDCUtilDuplicateGOs>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCUtilDuplicateGOs");
    type.Base<ZDBehaviour>();
    type.Field("subject", &ZDCUtilDuplicateGOs::subject);
    type.Field("type", &ZDCUtilDuplicateGOs::type);
    type.Field("sprites1", &ZDCUtilDuplicateGOs::sprites1);
    type.Field("sprites2", &ZDCUtilDuplicateGOs::sprites2);
    type.Field("sprites3", &ZDCUtilDuplicateGOs::sprites3);
    type.Field("sprites4", &ZDCUtilDuplicateGOs::sprites4);
    type.Field("sprites5", &ZDCUtilDuplicateGOs::sprites5);
    type.Field("gap", &ZDCUtilDuplicateGOs::gap);
    type.Method("Duplicate", &ZDCUtilDuplicateGOs::Duplicate);
    type.Method("Clear", &ZDCUtilDuplicateGOs::Clear);
}
template struct Registered<ZDCUtilDuplicateGOs>;
