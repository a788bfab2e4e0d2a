#pragma once
#include <string_view>
#include <vector>
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/Engine.h"

class ZDClickSpawner;
class ZDDraggableObject;
class ZDEClickObjectAnimation;
class ZDEInstantiateParticleSystem;
class ZDSocket;

/// A table that makes one potion of the element potions in its two sockets, a little while after the last one came,
/// and not while a finger still carries one for the empty socket.
/// A potion's element is the text of its `ZDEDataHolder`, in any letter case.
class ZDCWizardPotionMerger : public Component {
public:
    enum class Elements : int32_t { earth, water, wind, fire };
    struct ElementRecipes {
        Elements firstElement{}, secondElement{};
        Ref<ZDClickSpawner> resultElement;

        /// In either order. A recipe of two equal elements is also made from one alone.
        bool CanForge(std::string_view element1, std::string_view element2) const;
        static void Describe(TypeBuilder<ElementRecipes>& type);
    };

    Ref<ZDSocket> leftSocket, rightSocket;
    Ref<ZDSocket> spawningSocket;  // stored only: each spawner has its own target
    Ref<ZDEInstantiateParticleSystem> psInst;
    Ref<ZDEClickObjectAnimation> clickObjectAnimation;  // stored only
    std::vector<ElementRecipes> elementRecipes;         // the first that fits is made
    Ref<AudioClip> createPotionSound;

    Ref<ZDClickSpawner> GetSpawner(std::string_view leftText, std::string_view rightText) const;

protected:
    void Start() override;

private:
    RoutineHandle bottleSpawnRoutine;

    void Socket_OnReceivedObject(Object* socket, ZDDraggableObject* draggable);
    Routine SpawnBottles();

    static void Describe(TypeBuilder<ZDCWizardPotionMerger>& type);
    friend TypeAccess;
};
