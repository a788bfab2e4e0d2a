#pragma once
#include <vector>
#include "engine/scene/RoutineHandle.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDSocket;

/// Makes a socket a bin. It takes what hangs over its mouth, and nothing that only touches it from the side. What it
/// receives leaves play at the end of the frame, not inside the event that reports it, because others still hear of it
/// there.
class ZDETrash : public ZDBehaviour {
public:
    Ref<AudioClip> throwSound;  // for things that bring no sound of their own

protected:
    void Wake() override;

private:
    Ref<ZDSocket> socket;
    std::vector<Ref<ZDDraggableObject>> thrownAway;
    RoutineHandle _disableRoutine;

    bool HangsBeside(ZDDraggableObject* draggable, Vec2 finger);
    bool Catches(ZDSocket*, ZDDraggableObject* draggable);
    void HandleOnReceivedObject(Object* sender, ZDDraggableObject* draggable);
    void BeforeSave();  // no saved room holds an object in the trash
    void Empty();
    Routine EmptyLater();

    static void Describe(TypeBuilder<ZDETrash>& type);
    friend TypeAccess;
};
