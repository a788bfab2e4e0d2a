#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDClickSpawner;
class ZDDraggableObject;
class ZDEInstantiateParticleSystem;
class ZDSocket;

/// A jigsaw whose board places each take one piece. When all are filled the animator plays "Start", which calls
/// `ReleaseDraggables`: the heart piece shakes, the pieces are dealt out to `places` again, and two gems fly out.
class ZDCJigsawPuzzle : public ZDBehaviour {
public:
    Ref<AudioClip> sound;
    Ref<SceneObject> transparentItems;  // the guide: shown while a finger holds a piece
    std::vector<Ref<ZDSocket>> places;  // beside the board, one for each piece

    void ReleaseDraggables();

protected:
    void Start() override;

private:
    Ref<ZDEInstantiateParticleSystem> psPos;
    Ref<ZDClickSpawner> spawner;
    std::vector<Ref<ZDDraggableObject>> set;  // the pieces in fingers
    bool puzzleSet = false;
    Ref<Animator> anim;

    std::vector<Ref<ZDSocket>> BoardPlaces() const;
    std::vector<Ref<ZDDraggableObject>> Pieces() const;
    void HandleReceivedObject(Object* sender, ZDDraggableObject* draggable);
    bool IsComplete() const;
    void CheckIfPuzzleSet();
    void Celebrate();
    void PlayPs();
    Routine GenerateGems(std::vector<Ref<ZDDraggableObject>> pieces);
    void SortDraggables(const std::vector<Ref<ZDDraggableObject>>& pieces);
    void HandleSpawned(Object* sender, ZDDraggableObject* draggable);
    void HandleFinger(Vec2 position);
    Routine UpdateVis();
    void TakeBack(ZDDraggableObject& piece);

    static void Describe(TypeBuilder<ZDCJigsawPuzzle>& type);
    friend TypeAccess;
};
