#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDEMultipleSocketTarget;
class ZDEPillow;
class ZDIdentifier;
class ZDSocket;

/// A double bed. Its blanket is there while anybody lies in it, and each pillow follows its own sleeper.
class ZDEBed : public ZDBehaviour {
public:
    Ref<ZDSocket> sleepSocket;
    Ref<ZDEMultipleSocketTarget> target1, target2;
    Ref<ZDSocket> pillowSocket;
    Ref<ZDEMultipleSocketTarget> pillowTarget1, pillowTarget2;
    Vec2 pillowOffset{};  // of a pillow's sprites under a sleeper
    Ref<ZDIdentifier> blanket;

    int InBed() const;
    void SetBlanket(bool isOn);  // it stays while somebody lies under it
    void UpdateBed();

protected:
    void Start() override;

private:
    Ref<ZDEPillow> pillow1, pillow2;

    void HandleSocket(Object*, ZDDraggableObject*) { UpdateBed(); }
    void HandleRecievePillow1(Object* sender, ZDDraggableObject* draggable);
    void HandleRemovePillow1(Object*, ZDDraggableObject*) { FindPillows(); }
    void FindPillows();
    void ShapePillow(ZDEPillow* pillow, const ZDEMultipleSocketTarget* place) const;

    static void Describe(TypeBuilder<ZDEBed>& type);
    friend TypeAccess;
};
