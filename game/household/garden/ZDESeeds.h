#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;
class ZDESprout;
class ZDSocket;
class ZDSprites;

/// A packet of seeds. While it is carried, every empty soil socket shows a ghost of the plant; let go over one, it
/// pours and plants. The last planting uses it up, and it returns full to its start.
class ZDESeeds : public ZDInteractive {
public:
    Ref<AudioClip> seedingSound;
    Ref<Sprite> flower;                // without it, the plant is handed neither flowers, crop nor pictures
    ZDSocketTag container;             // the type of soil, and the packet's pose over it
    Ref<Material> shaderMat;           // of the ghosts
    Ref<SceneObject> plant;            // a blueprint with a ZDESprout
    Ref<SceneObject> draggableFlower;  // the blueprint of the crop
    std::vector<Ref<Sprite>> growSprites;
    Ref<ZDEInstantiateParticleSystem> seedParticle;
    Ref<ZDEInstantiateParticleSystem> boomParticle;  // without it, one planting uses the packet up
    Ref<AudioClip> boomSound;
    bool isBush = false;
    int numberOfSeeds = 1;

    Ref<ZDSprites> Sprites();
    static const std::vector<Ref<ZDESprout>>& Sprouts() { return sprouts; }  // the ghosts of flowers, of all packets
    void MyInit();
    void Snap(ZDSocket* socket);
    void Reset();  // upright and out of the soil
    void HandleBeforeSave();

protected:
    void Start() override { MyInit(); }
    void OnDisabled() override { RemoveGhosts(); }
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverSocketHold(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;

private:
    int seedsWhenFull = 0;  // saved
    Kit::Voice seedingSoundController;
    std::vector<Ref<SceneObject>> ghosts;
    static inline std::vector<Ref<ZDESprout>> sprouts;
    Ref<ZDSocket> unplantedSoil;  // from the drop until the plant stands in it
    bool isPlanting = false;      // from the drop until the packet leaves the soil

    bool IsFreeSoil(const ZDSocket& socket) const;
    void ShowGhost(ZDSocket& soil);
    void RemoveGhosts();
    void Plant();
    void Leave();
    void Refill(Object*) { numberOfSeeds = seedsWhenFull; }
    Routine YMove();
    Routine HandleSeedTextures(float delay);

    static void Describe(TypeBuilder<ZDESeeds>& type);
    friend TypeAccess;
};
