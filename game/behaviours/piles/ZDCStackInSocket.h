#pragma once
#include "game/core/objects/ZDInteractive.h"

/// On a socket: keeps one pile. What is dropped in joins the first thing there, or falls when the pile is full;
/// other kinds are refused.
class ZDCStackInSocket : public ZDInteractive {
public:
    bool IgnoreObject(ZDDraggableObject* draggable, Vec2 position);
    void HandleRecieve(Object* sender, ZDDraggableObject* draggable);

protected:
    void Start() override;

private:
    Ref<ZDSocket> socket;

    static void Describe(TypeBuilder<ZDCStackInSocket>& type);
    friend TypeAccess;
};
