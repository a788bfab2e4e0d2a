#pragma once
#include <vector>
#include "engine/core/math/Color.h"
#include "engine/scene/RoutineHandle.h"
#include "game/wizard/lions/WizardLionStatue.h"

class ZDDraggableObject;
class ZDSocket;

/// The lion whose sockets each colour a row of bars. When all rows show one colour it opens its mouth on a reward.
/// Taking the reward uses the gems up; taking a gem back forfeits the reward.
class ZDCWizardLionvTolvek : public WizardLionStatue {
public:
    struct SocketWithBarSprite {
        Ref<ZDSocket> sockets;
        std::vector<Ref<SpriteRenderer>> barSprite;  // the first is the one that is compared
        Ref<SpriteRenderer> flowSprite;
        RoutineHandle routine;  // not saved

        std::vector<Ref<SpriteRenderer>> Sprites() const;
        Color Shown() const;
        void Paint(const Color& color) const;
        static void Describe(TypeBuilder<SocketWithBarSprite>& type);
    };

    std::vector<SocketWithBarSprite> socketEffects;
    Ref<Transform> mouth;
    Ref<SpriteRenderer> eyesOpened;
    std::vector<Ref<SpriteRenderer>> barSprites;  // the statue's own, which pulse while the reward waits
    Color gemColor{1, 1, 1, 1};                   // of the reward that waits
    Ref<AudioClip> successSound, mouthCloseSound;

    SocketWithBarSprite* GetSocketBarBySocket(const Object* socket);
    bool SameColorGems() const;
    bool ColorSpawnerCanSpawn(const Color& color) const;
    void PlayParticleSystem(const Color& color);  // with the reward and the sound
    void DestroySpawnedItems();                   // does not count as taking the reward

protected:
    void Start() override;
    std::vector<Ref<ZDSocket>> GemSockets() const override;
    SceneObject& Jaw() const override;
    void ZDSharing_OnBeforeSave() override;

private:
    RoutineHandle fadeOutRoutine, barSpritRoutine;
    std::vector<RoutineHandle> oneByBarSpriteRoutine;

    void Sock_sockets_OnReceivedObject(Object* sender, ZDDraggableObject* gem);
    void Sock_sockets_OnRemovedObject(Object* sender, ZDDraggableObject* gem);
    void MouthSocket_OnRemovedObject(Object* sender, ZDDraggableObject* reward);
    void GoOnAfterLoad();

    bool IsComplete() const;
    void Succeed(Color color);
    void StartFlow(SocketWithBarSprite& entry, Color color);
    void StartWave();
    void EndWave();
    void End(RoutineHandle& routine);

    Routine ColorFlowForSocket(size_t entry, Color color);
    Routine FadeOut();
    Routine BarSpriteAnimations();
    Routine BarSpriteColorChanger(Ref<SpriteRenderer> bar);

    static void Describe(TypeBuilder<ZDCWizardLionvTolvek>& type);
    friend TypeAccess;
};
