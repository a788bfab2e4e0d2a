#pragma once
#include <vector>
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/characters/CharacterTypes.h"
#include "game/core/Engine.h"

class ZDECharacterController;
class ZDEShoes;

/// Stands beside shoes of an unusual shape, and moves their feet from where the pose data puts them.
class ZDEShoesPositionHandler : public Component {
public:
    /// What is added for one body in one posture. The gender counts only for adults.
    struct ShoeModule {
        CharacterBodyType bodyType{};
        CharacterGender gender{};
        CharState state{};
        Vec2 rightOffset{}, leftOffset{};
        float rightRotation = 0, leftRotation = 0;

        bool IsFor(const ZDECharacterController& wearer) const;
        static void Describe(TypeBuilder<ShoeModule>& type);
    };

    std::vector<ShoeModule> shoeModules;  // all that fit apply

    void SetupCharacter();
    void SetProperties();
    void OnEquip(Object* sender);
    void OnUnequip(Object* sender);
    void OnStateChanged(CharState state);

protected:
    void Start() override;

private:
    Ref<ZDEShoes> shoes;
    Ref<ZDECharacterController> character;

    Routine IE_SetProperties();

    static void Describe(TypeBuilder<ZDEShoesPositionHandler>& type);
    friend TypeAccess;
};
