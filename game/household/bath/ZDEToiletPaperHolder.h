#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDClickSpawner;
class ZDEToiletPaper;

/// A socket that takes one full roll and keeps it until its last piece is pulled off; then the empty roll drops.
/// So does a roll that is on it when it starts.
class ZDEToiletPaperHolder : public ZDBehaviour {
public:
    Ref<ZDClickSpawner> paper_spawn;  // of the roll that is on it
    int remainingPiece = -1;          // stored only

    void AddRoll(ZDEToiletPaper* roll);
    void RemoveRoll();

protected:
    void Start() override;
    virtual void ShowRoll(SpriteRenderer& full, const ZDEToiletPaper& roll);

private:
    Ref<ZDSocket> paper_socket;
    Ref<SpriteRenderer> _full;  // the roll as the holder shows it: the first sprite at or below it

    void HandleRecieve(Object* sender, ZDDraggableObject* draggable);
    void HandleSpawn(Object* sender, ZDDraggableObject* draggable);
    void SetLoaded(bool loaded);

    static void Describe(TypeBuilder<ZDEToiletPaperHolder>& type);
    friend TypeAccess;
};
