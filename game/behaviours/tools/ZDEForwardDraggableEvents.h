#pragma once
#include "game/core/objects/ZDInteractive.h"

/// Passes what happens to its draggable on to another one, whose behaviours then react as if they had been touched:
/// to a fixed partner, or else to what lies in a socket of its own.
class ZDEForwardDraggableEvents : public ZDInteractive {
public:
    Ref<ZDDraggableObject> simulationTarget;

protected:
    void Start() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnPointerDrag(Object* sender, Vec2 position) override;
    void OnTapped(Object* sender, Vec2 position) override;
    void OnOverSocketUp(Object* sender, ZDSocket* over) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* over) override;
    void OnOverSocketHold(Object* sender, ZDSocket* over) override;
    void OnOverSocketExit(Object* sender, ZDSocket* over) override;
    void OnOverSocketEnter(Object* sender, ZDSocket* over) override;
    void OnOverSocketDrag(Object* sender, ZDSocket* over) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* over) override;
    void OnOverHoverUp(Object* sender, ZDHovering* hover) override;
    void OnOverHoverHold(Object* sender, ZDHovering* hover) override;
    void OnOverHoverExit(Object* sender, ZDHovering* hover) override;
    void OnOverHoverEnter(Object* sender, ZDHovering* hover) override;
    void OnOverHoverDrag(Object* sender, ZDHovering* hover) override;
    void OnGroundDroped(Object* sender, const Collision& collision) override;
    void OnGroundPlaced(Object* sender, Collider* surface) override;
    void OnAir(Object* sender) override;

private:
    Ref<ZDSocket> socket;

    template <class F, class... A> void Forward(F simulate, const A&... arguments);

    static void Describe(TypeBuilder<ZDEForwardDraggableEvents>& type);
    friend TypeAccess;
};
