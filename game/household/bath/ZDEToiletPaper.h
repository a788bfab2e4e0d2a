#pragma once
#include "game/core/objects/ZDInteractive.h"

class ZDClickSpawner;

/// A roll of paper, full or empty. A holder hands out its pieces; from the bin it comes back full.
class ZDEToiletPaper : public ZDInteractive {
public:
    Ref<Sprite> fullSprite, emptySprite;
    Ref<Sprite> holderSprite;  // what the holder shows in its place
    bool isEmpty = false;
    Ref<ZDClickSpawner> spawner;  // of the pieces, found below it

    void ChangeToEmpty();
    void ChangeToFull();

protected:
    void Start() override;

private:
    void HandleDestroy(Object* sender);
    void SetEmpty(bool empty);

    static void Describe(TypeBuilder<ZDEToiletPaper>& type);
    friend TypeAccess;
};
