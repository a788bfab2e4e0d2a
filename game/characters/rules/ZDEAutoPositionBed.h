#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// A bed for one or a bunk for two. Its first socket passes a doll on to a free sleeping place, whose blanket then
/// shows. Each blanket holds the socket of its place.
class ZDEAutoPositionBed : public ZDBehaviour {
public:
    Ref<SceneObject> firstBlanket;   // the lower place
    Ref<SceneObject> secondBlanket;  // the upper one, if there is one

protected:
    void Start() override;

private:
    Ref<ZDSocket> _sleepSocket, _firstSocket, _secondSocket;
    bool _addToBottomBlanket = false;  // the doll came from below

    void checkRequiredRefferences();
    Ref<ZDSocket> FreePlace() const;
    void ShowBlankets();
    void SleepSocket_OnDraggableEnterOverMe(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void SleepSocket_OnBeforeReceivedObject(Object* sender, ZDDraggableObject* draggable);
    void handleReceivedObject(Object* sender, ZDDraggableObject* draggable);
    void FirstSocket_OnRemovedObject(Object* sender, ZDDraggableObject* draggable);
    void SecondSocket_OnRemovedObject(Object* sender, ZDDraggableObject* draggable);

    static void Describe(TypeBuilder<ZDEAutoPositionBed>& type);
    friend TypeAccess;
};
