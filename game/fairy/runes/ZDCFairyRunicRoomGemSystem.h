#pragma once
#include <vector>
#include "game/core/sockets/ZDResponse.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// The puzzle of the ice wall. A gem is right in the slot that has its name. Five right ones break the wall and free
/// the queen and the king. A game that was ended before the blast begins the breaking anew when it is loaded.
class ZDCFairyRunicRoomGemSystem : public ZDResponse {
public:
    // Each has its glow and an animation on or below it; its second child is the lit rune.
    std::vector<Ref<ZDSocket>> sockets;
    std::vector<Ref<ZDEInstantiateParticleSystem>> psystems;  // run while the runes light up
    Ref<ZDEInstantiateParticleSystem> blastEffect;
    Ref<Transform> spawnPointQueen, spawnPointKing;
    Ref<SceneObject> iceWall;  // with the animation of its breaking
    Ref<ZDSocket> iceQueen, iceKing;
    Ref<AudioClip> sound1, sound2, sound3;  // right gem, wrong gem, fifth gem
    bool gateBroken = false;

    int CorrectlyPlacedGems() const;

protected:
    void Start() override;

private:
    Kit::Voice ac1, ac2, ac3;
    bool isBreaking = false;

    void Socket_OnReceivedObject(Object* sender, ZDDraggableObject* draggable);
    void Socket_OnRemovedObject(Object* sender, ZDDraggableObject* draggable);
    void IceQueen_OnRemovedObject(Object* sender, ZDDraggableObject* draggable);
    void IceKing_OnRemovedObject(Object* sender, ZDDraggableObject* draggable);
    bool IsReadyToBreak() const;
    void CheckRestoredGems();
    void Shatter();
    Routine DisableTriggerAndShatter();

    static void Describe(TypeBuilder<ZDCFairyRunicRoomGemSystem>& type);
    friend TypeAccess;
};
