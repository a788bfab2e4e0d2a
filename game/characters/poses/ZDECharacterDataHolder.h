#pragma once
#include <array>
#include <optional>
#include <span>
#include <string_view>
#include <vector>
#include "game/characters/CharacterTypes.h"
#include "game/characters/poses/Pose.h"
#include "game/core/world/ManagerSingleton.h"

class ZDECharacterController;
class ZDEShoes;

/// The skeleton that all dolls of one body type and gender share: where head, body and sockets are in each
/// posture, which pictures the body has, and the outline that fingers touch.
class ZDECharacterDataHolder : public ManagerSingleton<ZDECharacterDataHolder> {
public:
    using Placement = std::array<Vec3, 3>;  // local position, angles from 0 to 360, scale

    struct SpritesSave {
        CharacterBodyType charType{};
        CharacterGender charGender{};
        float scale = 1;  // of the body's picture, and so of the outfit on it
        Ref<Sprite> sitting, standing;
        std::vector<Vec2> sittingPoints, standingPoints;

        static void Describe(TypeBuilder<SpritesSave>& type);
    };

    struct PositionInfos {
        struct StateSave {
            using ComponentData = ::ComponentData;

            CharacterBodyType charType{};
            CharacterGender charGender{};
            CharState charState{};
            std::vector<ComponentData> data;

            bool IsFor(const ZDECharacterController& character) const;
            static void Describe(TypeBuilder<StateSave>& type);
        };

        std::vector<StateSave> allStates;

        // Each of them means the doll's present posture.
        void LoadData(ZDECharacterController& character) const;
        std::optional<Placement> GetDataOnly(const ZDECharacterController& character, std::string_view name) const;
        void SetData(const ZDECharacterController& character);  // learns it from a doll that was posed by hand

        static void Describe(TypeBuilder<PositionInfos>& type);

    private:
        std::span<const ComponentData> PoseOf(const ZDECharacterController& character) const;
    };

    PositionInfos positionInfos;
    std::vector<SpritesSave> statesSprites;

    int Order() const override { return 100; }
    static Ref<ZDECharacterDataHolder> InstanceOrAsset();  // also before a game manager has woken it

    void GetData(ZDECharacterController* character);  // poses it
    void GetData(ZDEShoes* shoes);                    // puts them on their wearer's feet
    std::optional<Placement> GetDataOnly(const ZDECharacterController* character, std::string_view name) const;
    float SizeOfWorn(const ZDECharacterController& character) const;  // of what hangs on the body; a man's is 1
    void LoadSprites(ZDECharacterController* character);
    const SpritesSave* FindSprites(CharacterBodyType body, CharacterGender gender) const;

    // For making outlines: the points around sprites, counted from `target`.
    static std::vector<Vec2> GetSpritePointsForPoligon(const SceneObject& target, const SpriteRenderer& renderer);
    static PolygonCollider& UpdatePolygonColliders(SceneObject& target, PolygonCollider& collider,
                                                   std::span<const Ref<SpriteRenderer>> renderers);

private:
    static void Describe(TypeBuilder<ZDECharacterDataHolder>& type);
    friend TypeAccess;
};
