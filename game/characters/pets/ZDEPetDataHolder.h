#pragma once
#include <vector>
#include "engine/core/math/Color.h"
#include "game/characters/CharacterTypes.h"
#include "game/characters/pets/PetBodyType.h"
#include "game/characters/poses/Pose.h"
#include "game/core/world/ManagerSingleton.h"

class ZDAudioController;
class ZDEPetController;

/// What all pets of one kind share: where head, body and sockets are in each posture, the outline that fingers
/// touch, and the voice. ZDECharacterDataHolder has the tools that make an outline from pictures.
class ZDEPetDataHolder : public ManagerSingleton<ZDEPetDataHolder> {
public:
    struct PetSettings {
        PetBodyType bodyType{};
        Ref<AudioClip> handSound;               // loops while a doll holds the pet
        std::vector<Ref<AudioClip>> tapSounds;  // one by lot at a press

        static void Describe(TypeBuilder<PetSettings>& type);
    };

    struct SpritesSave {
        PetBodyType charType{};
        std::vector<Vec2> sittingPoints, standingPoints;  // a sleeper has the standing ones
        float scale = 1;                                  // stored only

        static void Describe(TypeBuilder<SpritesSave>& type);
    };

    struct PositionInfos {
        struct StateSave {
            using ComponentData = ::ComponentData;

            PetBodyType charType{};
            CharState charState{};
            std::vector<ComponentData> data;

            bool IsFor(const ZDEPetController& pet) const;
            static void Describe(TypeBuilder<StateSave>& type);
        };

        std::vector<StateSave> allStates;

        // Both mean the pet's present posture.
        void LoadData(ZDEPetController& target) const;
        void SetData(const ZDEPetController& target);  // learns it from a pet that was posed by hand

        static void Describe(TypeBuilder<PositionInfos>& type);
    };

    PositionInfos positionInfos;
    std::vector<SpritesSave> statesSprites;
    std::vector<Color> colorPalette;  // of dyes
    std::vector<PetSettings> settings;
    float soundInHandDuration = 5;
    bool ignoreColliderUpdate = false;  // stored only

    int Order() const override { return 300; }
    static Ref<ZDEPetDataHolder> InstanceOrAsset();  // also before a game manager has woken it

    void GetData(ZDEPetController* contr, bool updatePolygonColliders);  // poses it
    void LoadSprites(ZDEPetController* contr);                           // gives it its outline

    // None where the kind has no such sound.
    const PetSettings* GetPetSettings(const ZDEPetController* pc) const;
    Ref<ZDAudioController> PlayPickupSound(ZDEPetController* pc);
    Ref<ZDAudioController> PlaySoundInHand(ZDEPetController* pc);  // loops until the caller stops it

    static void AddSpriteRendererToList(std::vector<Ref<SpriteRenderer>>& list,
                                        SpriteRenderer* renderer);  // if it draws

private:
    static void Describe(TypeBuilder<ZDEPetDataHolder>& type);
    friend TypeAccess;
};
